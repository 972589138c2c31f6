namespace Showcase.Scenes;

/// <summary>Heroes on a stage: who they are, what they hold, and how the game's controller moves them.</summary>
internal static class Fighters
{
    public static readonly (string Name, int Id, string Gun, string? Left)[] All =
    [
        ("nova", 300000, "rifle_rail", null),
        ("rook", 300001, "mg_anchor", null),
        ("vesper", 300002, "sniper_long", null),
        ("lumen", 300003, "smg_spark", null),
        ("cog", 300004, "shotgun_breaker", null),
        ("juno", 300005, "pistol_comet", "pistol_comet"),
        ("thorn", 300006, "launcher_burr", null),
        ("shade", 300007, "smg_whisper", "smg_whisper"),
    ];

    private static readonly string[] Prefixes = ["Rifles", "Guns", "Lens", "Guns", "Shotgun", "Double", "Shrapnel", "Double"];

    /// <summary>A hero with its gun. Without a controller it stands as in the lobby.</summary>
    public static Animator Add(int hero, bool second, Vector3 at, float yaw, AnimatorController? controller = null)
    {
        var (name, id, gun, left) = All[hero];
        var fighter = Assets.Find<ModelAsset>($"Models/Players/{name}{(second ? "_b" : "")}")!.Instantiate();
        fighter.Position = at;
        fighter.Euler = new(0, yaw, 0);
        Assets.Find<ModelAsset>($"Models/Weapons/{gun}")!.Instantiate(fighter.FindDeep("rightHandHook"));
        if (left != null)
            Assets.Find<ModelAsset>($"Models/Weapons/{left}")!.Instantiate(fighter.FindDeep("leftHandHook"));
        fighter.SetLayer(SceneLayer.Actor);
        var animator = fighter.Add<Animator>();
        animator.Controller = controller ?? Assets.Find<AnimatorController>($"Controllers/Lobby_{name}");
        return animator;
    }

    /// <summary>The controller that all fighters share, with this hero's own clips.</summary>
    public static OverrideController Battle(int hero)
    {
        var own = new OverrideController(Assets.Find<AnimatorController>("Controllers/Fighter")!);
        var clips = Assets.Find<AnimationSet>($"AnimationScriptObject/anims_{All[hero].Id}")!;
        List<(AnimationClip Base, AnimationClip? Replacement)> pairs = [];
        own.GetOverrides(pairs);
        own.ApplyOverrides([.. pairs.Select(pair => (pair.Base, clips.Find(pair.Base.Name.Replace("Rifles_", Prefixes[hero] + "_"))))]);
        return own;
    }

    /// <summary>A fighter of a camp that stands and aims.</summary>
    public static void Guard(int hero, Vector3 at, float yaw, string camp)
    {
        var animator = Add(hero, false, at, yaw, Battle(hero));
        Camp(animator.Object, Color.Hex(camp));
        animator.SetInt("action_move", 5);
    }

    public static void Camp(SceneObject fighter, Color color)
    {
        var look = new PropertySet();
        look.Set("_CampColor", color.WithAlpha(0.85f));
        look.Set("_RimColor", color.WithAlpha(0.35f));
        foreach (var renderer in fighter.GetAllInChildren<Renderer>())
            renderer.Overrides = look;
    }

    public static void Ground(string color = "CDBFA4")
    {
        var stone = Color.Hex(color);
        for (var x = -6; x < 6; x++)
        {
            for (var z = -3; z < 9; z++)
                Blocks.Add("Slab", new(x * 3 + 1.5f, -0.5f, z * 3 + 1.5f), new(2.97f, 0.5f, 2.97f),
                    (x * 7 + z * 13) % 5 == 0 ? stone * 0.93f : stone);
        }
    }

    public static Camera Look(Vector3 from, Vector3 at, float angle)
    {
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = from };
        eye.LookAt(at);
        var camera = eye.Add<Camera>();
        camera.FieldOfView = angle;
        camera.CullingMask = ~(1 << SceneLayer.UI);
        return camera;
    }
}
