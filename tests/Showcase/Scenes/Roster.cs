namespace Showcase.Scenes;

/// <summary>All heroes side by side: each must be recognisable by its silhouette.</summary>
public sealed class Roster : IShowcaseScene
{
    public string About => "all heroes in both outfits, turning slowly";

    public void Open()
    {
        Fighters.Ground();
        Fighters.Look(new(0, 2.5f, -8.2f), new(0, 1.2f, 0.8f), 35);
        for (var i = 0; i < Fighters.All.Length; i++)
        {
            var x = (i - 3.5f) * 1.15f;
            Fighters.Add(i, false, new(x, 0, 0), 180).Object.Add<Turntable>();
            Fighters.Add(i, true, new(x * 1.15f, 0, 2.6f), 180).Object.Add<Turntable>();
        }

        // Outfits are painted in vertex colours, so the whole roster should need a single material.
        var materials = Scene.All<SkinnedRenderer>().Select(body => new MaterialTableKey(body.SharedMaterial!));
        EngineLog.Info($"Materials by shader and texture: {materials.Distinct(MaterialTableKey.Comparer.instance).Count()}");
    }
}

public sealed class Turntable : Component
{
    public float Speed = 24;

    protected override void EachFrame() => Object.Rotate(new(0, Speed * Clock.FrameTime, 0), inWorld: true);
}
