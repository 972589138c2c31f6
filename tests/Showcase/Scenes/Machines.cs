namespace Showcase.Scenes;

/// <summary>The bosses, the turret and the drone, each going through what it can do.</summary>
public sealed class Machines : IShowcaseScene
{
    public string About => "bosses, turret and drone warn, attack, fall and get up again";

    public void Open()
    {
        Fighters.Ground();
        Fighters.Look(new(0, 4.2f, -12), new(0, 2.4f, 2), 48);
        Add("boss_crane", new(-4.2f, 0, 4), 160, "Show_1", "Idle", "Warn_1", "Attack_1", "Attack_2", "Attack_3", "Death");
        Add("boss_manta", new(4.2f, 0, 4), 200, "Show_1", "Idle", "Warn_1", "Attack_1", "Attack_2", "Attack_3", "Death");
        Add("turret_cog", new(-1.4f, 0, -3), 170, "Idle", "Fire", "Fire", "Death", "Reborn");
        Add("turret_cog_b", new(1.4f, 0, -3), 190, "Fire", "Fire", "Death", "Reborn", "Idle");
        Add("drone_scrap", new(0, 0, -4), 180, "Idle", "Fire", "Death", "Reborn");
        Fighters.Add(0, false, new(0, 0, 2), 180);
    }

    private static void Add(string name, Vector3 at, float yaw, params string[] states)
    {
        var machine = Assets.Find<ModelAsset>($"Models/Monster/{name}")!.Instantiate();
        machine.Position = at;
        machine.Euler = new(0, yaw, 0);
        var animator = machine.Add<Animator>();
        animator.Controller = Assets.Find<AnimatorController>($"Controllers/{name.Replace("_cog_b", "_cog")}");
        var next = 0;
        animator.CallEvery(0.05f, 2.6f, () => animator.CrossFade(states[next++ % states.Length], 0.1f));
    }
}
