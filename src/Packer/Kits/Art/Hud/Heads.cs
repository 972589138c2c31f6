namespace Packer;

/// <summary>Everybody's head in a disc, by name and by number.</summary>
internal static class Heads
{
    private const int Size = 64;

    public static void AddTo(AtlasPainter painter)
    {
        foreach (var (model, name) in (ReadOnlySpan<(string, string)>)
        [
            ("nova", "nova"), ("rook", "rook"), ("vesper", "vesper"), ("lumen", "lumen"), ("cog", "cog"), ("juno", "juno"), ("thorn", "thorn"), ("shade", "shade"),
            ("atlas", "atlas"), ("turret_cog", "turret"), ("boss_crane", "crane"), ("boss_manta", "manta"), ("drone_scrap", "drone"),
        ])
        {
            var sitter = Sitter.Find(model);
            var names = $"{name} Head_{name}" + (sitter.Hero > 0 ? $" Head_{sitter.Hero}" : "");
            painter.Add(names, Size, Size, canvas =>
            {
                // Models are drawn at the size of the atlas.
                canvas.Scale(0.5f);
                Portraits.Round(canvas, sitter, Size * 2, 1.5f);
            });
        }
    }
}
