using System.Text;

namespace Showcase.Scenes;

/// <summary>One fighter goes through everything it can do; the next one follows.</summary>
public sealed class Moves : IShowcaseScene
{
    public string About => "a hero shows each of its clips by name";

    public void Open()
    {
        Fighters.Ground();
        Fighters.Look(new(1.3f, 1.7f, -4.2f), new(0, 0.95f, 0), 36);
        new SceneObject("Guide").Add<MovesGuide>();
    }
}

public sealed class MovesGuide : Component
{
    private Animator? _animator;
    private AnimationSet _clips = null!;
    private Label _name = null!;
    private int _hero = -1, _clip;
    private float _left;

    protected override void WhenStarted()
    {
        var note = new SceneObject("Name", UiRoot.Create(layer: 5).Object) { LocalPosition = new(0, -320, 0) };
        note.SetLayer(5);
        _name = note.Add<Label>();
        (_name.FontSize, _name.Color, _name.Width, _name.Overflow) = (21, UiTheme.Text, 900, TextOverflow.Shrink);
    }

    protected override void EachFrame()
    {
        _left -= Clock.FrameTime;
        if (_left > 0)
            return;
        // Clips that are only added to others show nothing by themselves.
        do
        {
            if (_animator == null || ++_clip == _clips.Clips.Count)
                NextHero();
        }
        while (_clips.Clips[_clip].Tracks.Length < 5);
        var clip = _clips.Clips[_clip];
        _animator!.Object.Euler = new(0, 180, 0);
        _animator.CrossFade(clip.Name, 0.1f);
        _name.Text = $"{Fighters.All[_hero].Name}  {clip.Name}  {clip.Length:0.00} s";
        _left = clip.Loops ? Math.Max(clip.Length * 2, 1.6f) : clip.Length + 0.25f;
    }

    private void NextHero()
    {
        SceneObject.Destroy(_animator?.Object);
        (_hero, _clip) = ((_hero + 1) % Fighters.All.Length, 0);
        var path = $"AnimationScriptObject/anims_{Fighters.All[_hero].Id}";
        _clips = Assets.Find<AnimationSet>(path)!;
        var states = new StringBuilder($"clips {path}\nlayer All\n");
        foreach (var clip in _clips.Clips)
            states.Append($"  state {clip.Name}\n    clip {clip.Name}\n");
        _animator = Fighters.Add(_hero, false, Vector3.Zero, 180, new("Moves", states.ToString()));
    }
}
