// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Lobby.fsm.Detail;

namespace Vyr.Lobby.fsm;

/// <summary>Plays another clip of its list each time.</summary>
public class MultiAnimState(string name, string clips, ClipPlayer anim, State? parent = null)
    : MultiAnimStateBase(name, clips, anim, parent)
{
    public PlayMode playMode;
    private int next;

    public enum PlayMode { Loop, Random }

    public void Reset() => next = 0;

    public override void Play(AnimTransition? transition)
    {
        Played();
        if (animNames.Length == 0)
            return;
        PlayClip(animNames[playMode == PlayMode.Random ? Rand.Range(0, animNames.Length) : next], transition);
        next = (next + 1) % animNames.Length;
    }

    public override AnimState Clone(State parent) =>
        new MultiAnimState(name + "_clone", string.Join(';', animNames), anim, parent) { playMode = playMode };
}
