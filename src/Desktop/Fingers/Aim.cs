using Vyr.Battle.Skills;
using Vyr.Controls;

namespace Vyr.Desktop;

/// <summary>Where the player points, with the cursor or the right stick, as the sticks on the screen have to be dragged for it.</summary>
internal sealed class Aim(Commands commands, Situation situation)
{
    /// <summary>Nearer to the fighter, the smallest movement of the hand would spin it round.</summary>
    private const float MinCursorMetres = 0.5f;

    /// <summary>Of length 1. It stays when the cursor is on the fighter or the stick is centred.</summary>
    public Vector2 Direction { get; private set; } = Vector2.UnitY;

    /// <summary>False for a centred right stick: a skill then finds its own target.</summary>
    public bool IsPointing => !Commands.UsesController || commands.Tilt != Vector2.Zero;

    public void Read()
    {
        if (situation.Hero == null)
            return;
        if (Commands.UsesController)
        {
            if (IsPointing)
                Direction = Mathx.Normalize(commands.Tilt);
        }
        else if (BattleView.WayToCursor(situation.Position + BattleView.GunHeight) is { } way && way.Length() >= MinCursorMetres)
        {
            Direction = Mathx.Normalize(way);
        }
    }

    /// <summary>A throw lands on the floor, and its stick's length is the fraction of its range.</summary>
    public Vector2 For(SkillData skill)
    {
        if (skill is not { CastCategory: CastCategory.OffsetRange, TargetRange: > 0 })
            return Direction;
        if (Commands.UsesController)
            return commands.Tilt;
        if (BattleView.WayToCursor(situation.Position) is not { } way)
            return Direction;
        return way / Math.Max(skill.TargetRange, way.Length());
    }
}
