/*
 * Turns the machines' builders into recipes: models, and for a set of moves a pack of clips with
 * the controller that plays them. The builders go in as delegates, so listing the recipes only
 * hands them over. Turret and drone share TurretStates, crane and manta share BossStates, so a
 * clip list has to contain the clip names that its state text mentions.
 */
using System.Text;

namespace Packer.Machines;

/// <summary>Turrets, drones and bosses: models, clips and controllers.</summary>
public sealed class MachineKit : IKit
{
    public IEnumerable<string> Uses => ["Shapes", "Characters"];

    /// <summary>
    /// The model turret_cog_b gets no clips of its own here; both looks are built on TurretBones,
    /// so the clips of turret_cog fit it too.
    /// </summary>
    public IEnumerable<Recipe> Recipes =>
    [
        Recipe.Model("Models/Monster/turret_cog", () => Turrets.Turret(brass: false)),
        Recipe.Model("Models/Monster/turret_cog_b", () => Turrets.Turret(brass: true)),
        Recipe.Model("Models/Monster/drone_scrap", Turrets.Drone),
        Recipe.Model("Models/Monster/boss_crane", Crane.Make),
        Recipe.Model("Models/Monster/boss_manta", Manta.Make),
        .. Moves("turret_cog", Turrets.TurretMoves, TurretStates),
        .. Moves("drone_scrap", Turrets.DroneMoves, TurretStates),
        .. Moves("boss_crane", Crane.Moves, BossStates),
        .. Moves("boss_manta", Manta.Moves, BossStates),
    ];

    /// <summary>
    /// The controller's first line names the clip pack, so both recipes must use the same name; the
    /// states follow after the line break.
    /// </summary>
    private static Recipe[] Moves(string name, Func<List<AnimationClip>> clips, string states) =>
    [
        new($"Animations/{name}", "clips", () => ClipFile.Pack(clips())),
        new($"Controllers/{name}", "controller", () => Encoding.UTF8.GetBytes($"clips Animations/{name}\n{states}")),
    ];

    /// <summary>
    /// Indentation shows what belongs to what. The raw string strips the spaces that stand before
    /// its closing quotes, so shift the block only as a whole.
    /// </summary>
    private const string TurretStates = """
        int action_abilities       # 1 while it fires
        float fire_speed 1
        trigger dead
        trigger reborn

        layer Move
          any
            to Death when dead over 0.05
            to Reborn when reborn again
          state Idle
            clip Idle
            to Fire when action_abilities = 1 over 0.05
          state Fire
            clip Fire
            speed fire_speed
            to Idle when action_abilities != 1 over 0.15
          state Death
            clip Death
          state Reborn
            clip Reborn
            to Idle after 0.95 over 0.1

        """;

    /// <summary>
    /// No transition here leads into Rotation, Warn_1 or the attacks, so their start is decided
    /// outside this text. The blend values are the degrees that the three turn clips yaw.
    /// </summary>
    private const string BossStates = """
        int action_abilities
        float rotation             # degrees of the next turn
        float rotation_speed 1
        bool skip                  # no entrance after a rejoin
        trigger dead
        trigger reborn

        layer Move
          any
            to Death when dead over 0.1
            to Idle when reborn over 0.3
          state Show_1
            clip Show_1
            to Idle when skip
            to Idle after 0.95 over 0.15
          state Idle
            clip Idle
          state Rotation
            speed rotation_speed
            blend rotation
              -180 Turn_Left
              0 Turn_None
              180 Turn_Right
            to Idle after 0.95 over 0.15
          state Warn_1
            clip Warn_1
            to Idle after 2 over 0.4
          state Attack_1
            clip Attack_1
            to Idle after 0.95 over 0.15
          state Attack_2
            clip Attack_2
            to Idle after 0.95 over 0.15
          state Attack_3
            clip Attack_3
            to Idle after 0.95 over 0.15
          state Death
            clip Death

        """;
}
