namespace Packer;

/// <summary>
/// All pictures of the interface. Pages name an atlas and a sprite: <c>atlas Atlas/Icons</c>, <c>spriteName Skill_11</c>.
/// </summary>
public sealed class ArtKit : IKit
{
    private static readonly string[] Heroes = ["nova", "rook", "vesper", "lumen", "cog", "juno", "thorn", "shade", "atlas"];

    public IEnumerable<Recipe> Recipes =>
    [
        Atlas("Icons", painter =>
        {
            Array.ForEach(Sign.All, sign => sign.AddTo(painter));
            GunSigns.AddTo(painter);
        }),
        Atlas("Heads", Heads.AddTo),
        Atlas("Items", painter => Array.ForEach(Prop.All, prop => prop.AddTo(painter))),
        .. Sitter.All.Select(sitter => Picture($"Skins/{sitter.Id}", () => Portraits.Card(sitter))),
        .. Heroes.Select(hero => Picture($"Player/Player_{hero}", () => Paper.Clear(256, 256, canvas => Portraits.Round(canvas, Sitter.Find(hero), 256, 1.9f)))),
    ];

    private static Recipe Picture(string path, Func<byte[]> paint) => new("Textures/" + path, "texture", paint);

    private static Recipe Atlas(string name, Action<AtlasPainter> add) => new("Atlas/" + name, "atlas", () =>
    {
        var painter = new AtlasPainter();
        add(painter);
        return painter.ToAsset();
    });
}
