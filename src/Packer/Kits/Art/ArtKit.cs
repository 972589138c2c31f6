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
        Atlas("Heads", painter =>
        {
            Heads.AddTo(painter);
            HeadFrames.AddTo(painter);
            Flags.AddTo(painter);
            Ranks.AddTo(painter);
        }),
        Atlas("Items", painter => Array.ForEach(Prop.All, prop => prop.AddTo(painter))),
        Atlas("Battle", BattleParts.AddTo),
        Atlas("Digits", Digits.AddTo),
        Atlas("Titles", Titles.AddTo),
        Picture("UI/Logo", Titles.Logo),
        Picture("UI/WindowIcon", Titles.WindowIcon),
        .. Sitter.All.Select(sitter => Picture($"Skins/{sitter.Id}", () => Portraits.Card(sitter))),
        .. Heroes.Select(hero => Picture($"Player/Player_{hero}", () => Paper.Clear(256, 256, canvas => Portraits.Round(canvas, Sitter.Find(hero), 256, 1.9f)))),
        .. Enumerable.Range(1, Ranks.Count).Select(rank => Picture($"RankLv/RankLoad_{rank}", () => Ranks.Frame(rank))),
        .. ((int[])[1, 2, 101, 102, 103, 104, 105, 106]).Select(kind => Picture($"Items/Award_{kind}", () => Awards.Paint(kind))),
        Picture("Title/Title_0", Awards.Deserter),
        Picture("Map/map_813001", () => MapPictures.Harbour(6)),
        Picture("Map/worldmap_813001", () => MapPictures.Harbour(12)),
        Picture("Map/map_813002", () => MapPictures.Dock(6)),
        Picture("Map/worldmap_813002", () => MapPictures.Dock(12)),
    ];

    private static Recipe Picture(string path, Func<byte[]> paint) => new("Textures/" + path, "texture", paint);

    private static Recipe Atlas(string name, Action<AtlasPainter> add) => new("Atlas/" + name, "atlas", () =>
    {
        var painter = new AtlasPainter();
        add(painter);
        return painter.ToAsset();
    });
}
