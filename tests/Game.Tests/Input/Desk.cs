using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// A player alone in a real battle at 60 frames a second, measured from the input event to the request that leaves the client.
/// </summary>
internal sealed class Desk : IDisposable
{
    public const int RailRifle = 3000001, Sniper = 3000021, Shotgun = 3000041, TwinPistols = 3000051, Shade = 3000071;

    private const double FrameMs = 1000 / 60.0;

    /// <param name="skin">The outfit, which brings hero and gun.</param>
    public Desk(int skin = RailRifle, int mapRow = WholeGame.TeamBattle, int people = 1)
    {
        Game = WholeGame.InBattle(mapRow, hero: skin / 10, skin, people, amend: WholeGame.WithoutBots);
        Game.FrameSeconds = FrameMs / 1000;
        Requests = Game.RecordRequests();
        Play("wait fight\nmouse 900 300\nwait 0.2");
    }

    public WholeGame Game { get; }
    public List<BaseMessage> Requests { get; }
    public Room Room => Game.Servers.Rooms.FindRoom(Game.Order.RoomId)!;

    /// <summary>The hero, as the room has it.</summary>
    public Fighter Fighter => Room.Fighters[0];

    public static BattleHero Hero => WholeGame.Hero;
    public static Vector3 Position => Hero.agent!.Position;
    public int Shots => Requests.Count(request => request is InDoShoot);
    public int Casts => Requests.Count(request => request is InCastSkillAction or InCastSkillActionCombo);

    public static Vector3 Direction(float degrees) => new(MathF.Cos(degrees * Mathx.Deg2Rad), 0, MathF.Sin(degrees * Mathx.Deg2Rad));

    /// <summary>Where a key walks: the screen's directions, on the ground.</summary>
    public static Vector3 OnScreen(float right, float up) =>
        PlayerJoystickInput.transformToWorldDir(Mathx.Normalize(new Vector3(right, 0, up)));

    public void Play(string steps) => Game.Play(steps);

    /// <summary>Puts the cursor on a point of the world, as the camera shows it now.</summary>
    public static void PointAt(Vector3 point) =>
        InputFeed.Motion(GameCamera.Instance!.MainCamera.WorldToScreen(point).AsVector2() - Input.MousePosition);

    /// <summary>Milliseconds from the next frame, which sees the input that was just fed, to the frame in which something is so.</summary>
    public double MillisecondsUntil(Func<bool> isSo, Action? beforeEachFrame = null)
    {
        for (var frames = 0; frames < 600; frames++)
        {
            beforeEachFrame?.Invoke();
            Game.Frame();
            if (isSo())
                return frames * FrameMs;
        }
        return double.PositiveInfinity;
    }

    /// <summary>Until the hero's model has moved in a frame, or has not.</summary>
    public double MillisecondsUntilWalking(bool isWalking = true)
    {
        var before = Position;
        bool HasMoved() => Vector3.Distance(before, Position) > 0.001f;
        return MillisecondsUntil(() => Hero.IsMoving == isWalking && HasMoved() == isWalking, () => before = Position);
    }

    /// <summary>Stands the hero elsewhere, on both sides.</summary>
    public void Place(float x, float z)
    {
        Room.Movement.Place(Fighter, new(x, z));
        Hero.agent!.Get<PlayerInputLogic>()!.ResetStatus(new(x, 0, z));
        Game.Run(1);
    }

    public void Stun() => Room.Effects.Apply(Room.Tables.Effect(700222, 1), Fighter, EffectOrigin.Rule);

    public void Kill() => Room.Combat.Kill(Fighter, null, SERVER_OBJECT_TYPE.Trigger, 0);

    public void Dispose() => Game.Dispose();
}
