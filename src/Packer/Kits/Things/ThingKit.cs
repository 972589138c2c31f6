using System.Text;
using Packer.Characters;

namespace Packer.Things;

/// <summary>Map entities and thrown objects. Those with moving parts have a controller of the same name.</summary>
public sealed class ThingKit : IKit
{
    private static readonly (string Name, Action<Sculpt> Build)[] Still =
    [
        ("drum", Hazards.Drum),
        ("drum_burst", Hazards.BurstDrum),
        ("crate", Hazards.Crate),
        ("mine", Hazards.Mine),
        ("fire_vent", Hazards.Vent),
        ("gas_tank", Hazards.GasTank),
        ("station_heal", s => Supplies.Station(s, "6EE28C", (s, paint) => Supplies.Cross(s, paint, Vector3.Zero, 0.30f))),
        ("station_shield", s => Supplies.Station(s, "57BEFF", Supplies.ShieldSign)),
        ("station_speed", s => Supplies.Station(s, "FFD24A", Supplies.ShoeSign)),
        ("box_medkit", s => Supplies.Medkit(s, 1)),
        ("box_medkit_mid", s => Supplies.Medkit(s, 1.3f)),
        ("box_grenade", s => Supplies.Grenades(s, "FFB826", 6.5f, Thrown.Grenade)),
        ("box_flash", s => Supplies.Grenades(s, "9BE3FF", 7, Thrown.Flash)),
        ("box_fire", s => Supplies.Grenades(s, "FF6A3A", 5.5f, Thrown.Fire)),
        ("bomb", Supplies.Bomb),
        ("mark_goal", Places.Goal),
        ("sand", Places.Sand),
        ("awning", Places.Awning),
        ("gate", s => Places.Gate(s, broken: false)),
        ("gate_broken", s => Places.Gate(s, broken: true)),
        ("orb", Places.Orb),
        ("area_fixed", s => Places.Area(s, 3, flag: true, dash: 0)),
        ("area_plaza", s => Places.Area(s, 4, flag: false, dash: 0)),
        ("area_temp", s => Places.Area(s, 2.2f, flag: false, dash: 3)),
        ("ring_zone_own", s => Places.CampRing(s, 3.5f, isEnemy: false)),
        ("ring_zone_enemy", s => Places.CampRing(s, 3.5f, isEnemy: true)),
        ("ring_trap_own", s => Places.CampRing(s, 1, isEnemy: false)),
        ("ring_trap_enemy", s => Places.CampRing(s, 1, isEnemy: true)),
        ("zone_sunwell", s => Places.Sunwell(s, lanterns: false)),
        ("zone_sunwell_b", s => Places.Sunwell(s, lanterns: true)),
        ("zone_bramble", s => Places.Bramble(s, coral: false)),
        ("zone_bramble_b", s => Places.Bramble(s, coral: true)),
    ];

    public IEnumerable<string> Uses => ["Shapes", "Characters", "Machines"];

    public IEnumerable<Recipe> Recipes =>
    [
        .. Still.Select(thing => Recipe.Model($"Models/SceneEntities/{thing.Name}", () => Rigid(thing.Build))),
        Recipe.Model("Models/SceneEntities/trap_snap", () => Hazards.Trap(clam: false)),
        Recipe.Model("Models/SceneEntities/trap_snap_b", () => Hazards.Trap(clam: true)),
        Recipe.Model("Models/SceneEntities/target", Hazards.Target),
        Recipe.Model("Models/SceneEntities/atlas_pod", () => Walker.Waiting(nightRun: false)),
        Recipe.Model("Models/SceneEntities/atlas_pod_b", () => Walker.Waiting(nightRun: true)),
        .. Moves("trap_snap", Hazards.TrapMoves),
        .. Moves("target", Hazards.TargetMoves),
        Recipe.Model("Models/Items/ammo", () => Rigid(Supplies.Ammo)),
        Recipe.Model("Models/Items/grenade", () => Rigid(Thrown.Grenade)),
        Recipe.Model("Models/Items/flash", () => Rigid(Thrown.Flash)),
        Recipe.Model("Models/Items/fire", () => Rigid(Thrown.Fire)),
    ];

    private static ModelData Rigid(Action<Sculpt> build)
    {
        var sculpt = new Sculpt();
        build(sculpt);
        var model = new ModelData();
        model.Nodes.Add(new("Body", -1, Vector3.Zero, Quaternion.Identity, Vector3.One));
        model.Parts.Add(new() { Mesh = new MeshMaker(sculpt.Faces, []).Make(skinned: false), Materials = ["Materials/Solid"] });
        return model;
    }

    private static Recipe[] Moves(string name, Func<List<AnimationClip>> clips) =>
    [
        new($"Animations/{name}", "clips", () => ClipFile.Pack(clips())),
        new($"Controllers/{name}", "controller", () => Encoding.UTF8.GetBytes($"clips Animations/{name}\n{States}")),
    ];

    private const string States = """
        trigger phase_trigger
        trigger dead

        layer Move
          any
            to Dead when dead over 0.05
            to Act when phase_trigger again
          state Idle
            clip Idle
          state Act
            clip Act
          state Dead
            clip Dead

        """;
}
