namespace Vyr.Tests;

/// <summary>
/// Plays the local fighter by keys and mouse, without skill: drifts to the middle, shoots at visible enemies and presses every key.
/// </summary>
public sealed class Monkey(WholeGame game, int seed = 1)
{
    private static readonly string[] Buttons = ["Q", "E", "G", "Space", "R", "F"];

    private readonly Random random = new(seed);

    /// <summary>About a second.</summary>
    public void Act()
    {
        var keys = KeysTowards(new(random.Next(-14, 15), 0, random.Next(-14, 15)));
        game.Play($"""
            aim enemy
            hold {keys}
            hold MouseLeft 0.7
            hold {Buttons[random.Next(Buttons.Length)]} 0.2
            release {keys}
            """);
    }

    public void PlayUntil(Func<bool> isSo, double seconds)
    {
        for (var end = Clock.PreciseRealTime + seconds; !isSo(); Act())
            if (Clock.PreciseRealTime > end)
                throw new TimeoutException($"The monkey has played map {game.Order.MapId} for {seconds} s in vain");
    }

    private static string KeysTowards(Vector3 goal)
    {
        if (WholeGame.Hero.agent is not { IsDestroyed: false } agent || Camera.Main is not { } camera)
            return "W";
        var way = goal - agent.Position;
        var right = Vector3.Dot(way, camera.Object.Right);
        var up = Vector3.Dot(way, Mathx.Normalize(Utils.NewY(camera.Object.Forward, 0)));
        var across = right > 0 ? "D" : "A";
        var along = up > 0 ? "W" : "S";
        return MathF.Abs(right) > 2 * MathF.Abs(up) ? across : MathF.Abs(up) > 2 * MathF.Abs(right) ? along : $"{across}+{along}";
    }
}
