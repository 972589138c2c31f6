using Showcase.Scenes;

namespace Showcase.Benchmarks;

/// <summary>The mode with the most pages, ten moving HP bars, ten hits a second, and nothing else.</summary>
public sealed class Hud : FrameBenchmark<BareHud>;

public sealed class BareHud : FreeForAllHud
{
    public override string About => "The HUD of a free-for-all without a world";

    protected override bool IsBare => true;
}
