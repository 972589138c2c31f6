namespace Showcase.Scenes;

/// <summary>Ten fighters run, aim, turn, fire and reload as they would in a battle.</summary>
public sealed class Squad : IShowcaseScene
{
    public string About => "ten fighters run and aim by the game's own controller";

    public void Open()
    {
        Fighters.Ground();
        Fighters.Look(new(0, 4.6f, -9), new(0, 0.8f, 2.4f), 50);
        Run();
    }

    public static void Run()
    {
        for (var i = 0; i < 10; i++)
        {
            var hero = i % 8;
            var animator = Fighters.Add(hero, i >= 8, Vector3.Zero, 0, Fighters.Battle(hero));
            Fighters.Camp(animator.Object, Color.Hex(i % 2 == 0 ? "57BEFF" : "FF5A5A"));
            animator.Object.Add<Runner>().Place = i;
        }
    }
}

/// <summary>Runs round and round; every few seconds it does something else on the way.</summary>
public sealed class Runner : Component
{
    private const float Radius = 4.2f, Speed = 5;

    public int Place;

    private Animator animator = null!;

    protected override void WhenStarted() => animator = Get<Animator>()!;

    protected override void EachFrame()
    {
        var part = (Clock.GameTime + Place * 1.7f) % 12;
        var outer = Place % 2 == 0;
        var radius = outer ? Radius + 2.2f : Radius - 0.6f;
        var angle = Place * 0.62832f + (outer ? 1 : -1) * Clock.GameTime * Speed / radius;
        var (sin, cos) = MathF.SinCos(angle);
        var way = new Vector3(cos, 0, -sin) * (outer ? 1 : -1);
        Object.Position = new(sin * radius, 0, cos * radius * 0.8f + 2.5f);

        // Some look where they run, some keep their guns on the middle.
        var aims = part > 5;
        var facing = aims ? new Vector3(0, 0, 2.5f) - Object.Position : way;
        Object.Rotation = Mathx.RotateTowards(Object.Rotation, Mathx.LookRotation(facing with { Y = 0 }), 540 * Clock.FrameTime);
        var local = Object.DirectionToLocal(way);
        animator.SetInt("action_move", aims ? 4 : 1);
        animator.SetFloat("move_speed", Speed);
        animator.SetFloat("rotate_x", local.X);
        animator.SetFloat("rotate_y", local.Z);
        animator.SetInt("action_weapon", part is > 6 and < 8.5f ? 1 : part is > 8.5f and < 10.5f ? 2 : 0);
    }
}
