using Packer.Characters;

namespace Packer.Art;

/// <summary>All UI sprites and textures. Pages name an atlas and a sprite: <c>atlas Atlas/Icons</c>, <c>spriteName Skill_11</c>.</summary>
public sealed class ArtKit : IKit
{
    /// <summary>Grouped by use, so that a page loads only one or two atlases.</summary>
    internal static readonly IReadOnlyDictionary<string, Action<AtlasPainter>[]> Atlases = new Dictionary<string, Action<AtlasPainter>[]>
    {
        ["Icons"] = [Sign.AddTo, GunSigns.AddTo],
        ["Heads"] = [Heads.AddTo, HeadFrames.AddTo, Flags.AddTo, Ranks.AddTo],
        ["Items"] = [Prop.AddTo],
        ["Battle"] = [BattleParts.AddTo],
        ["Digits"] = [Digits.AddTo],
        ["Emoji"] = [Emoji.AddTo],
        ["Titles"] = [Titles.AddTo],
    };

    public IEnumerable<string> Uses => ["Shapes", "Characters", "Guns", "Machines", "Things", "../../Engine/Ui/AtlasPainter.cs"];

    public string ReadTables(string content)
    {
        GunModels.Read(content);
        return string.Join(' ', GunModels.Held.Concat(GunModels.Pictured));
    }

    public IEnumerable<Recipe> Recipes =>
    [
        .. Atlases.Keys.Select(name => new Recipe("Atlas/" + name, "atlas", () => Painter(name).ToAsset())),
        Picture("UI/Logo", Titles.Logo),
        Picture("UI/WindowIcon", Titles.WindowIcon),
        Picture("UI/Berth", LoadingScenes.Berth),
        Picture("UI/Handbook", LoadingScenes.Range),
        // Art that is shown before any content is installed.
        new("Builtin/Logo", "texture", Titles.Logo),
        new("Builtin/Loading", "texture", LoadingScenes.Dawn),
        new("Builtin/WindowIcon", "text", Titles.WindowIcon), // the window wants the file, not a texture
        .. Sitter.All.Select(sitter => Picture($"Skins/{sitter.Id}", () => Portraits.Card(sitter))),
        .. Hero.All.Select(hero => Picture($"Player/Player_{hero.Name}", () =>
            Paper.Clear(256, 256, canvas => Portraits.Round(canvas, Sitter.Find(hero.Name), 256, 1.9f)))),
        .. Enumerable.Range(1, Ranks.Count).Select(rank => Picture($"RankLv/RankLoad_{rank}", () => Ranks.Frame(rank))),
        .. ((int[])[1, 2, 101, 102, 103, 104, 105, 106]).Select(kind => Picture($"Items/Award_{kind}", () => Awards.Paint(kind))),
        .. Loading(),
        .. Enumerable.Range(0, Awards.TitleCount).Select(title => Picture($"Title/Title_{title}", () => Awards.Title(title))),
    ];

    /// <summary>The game picks one of 29 at random, and shows some beside a game mode's description: PLAY_PICTURES in global_var.</summary>
    private static IEnumerable<Recipe> Loading()
    {
        Lazy<byte[]>[] scenes =
        [
            .. ((Func<byte[]>[])[LoadingScenes.Dawn, LoadingScenes.DryDock,
                LoadingScenes.LanternFair, LoadingScenes.Storm, LoadingScenes.Market,
                LoadingScenes.Dusk, LoadingScenes.Snow, LoadingScenes.SeaFloor,
                LoadingScenes.Rooftops, LoadingScenes.Crew,
                LoadingScenes.LanternHill, LoadingScenes.Crews]).Select(paint => new Lazy<byte[]>(paint)),
        ];
        for (var i = 1; i <= 25; i++)
        {
            var scene = scenes[(i - 1) % scenes.Length];
            yield return Picture($"UI/Loading_{i}", () => scene.Value);
        }
        yield return Picture("UI/Loading_26", () => scenes[9].Value); // a crew, for team battles
        yield return Picture("UI/Loading_27", LoadingScenes.Tangle);
        yield return Picture("UI/Loading_28", LoadingScenes.Countdown);
        yield return Picture("UI/Loading_29", LoadingScenes.HoldGround);
        yield return Picture("UI/Loading_Boss", () => LoadingScenes.Boss("boss_crane", ground: 650, pixelsPerMetre: 92, pitch: 2));
        yield return Picture("UI/Loading_Boss2", () => LoadingScenes.Boss("boss_manta", ground: 480, pixelsPerMetre: 125, pitch: 30));
        yield return Picture("UI/UI_TeamRoom_Bg", LoadingScenes.TeamRoom);
        yield return Picture("UI/newbie_loading", LoadingScenes.Lesson);
    }

    private static Recipe Picture(string path, Func<byte[]> paint) => new("Textures/" + path, "texture", paint);

    internal static AtlasPainter Painter(string atlas)
    {
        var painter = new AtlasPainter();
        Array.ForEach(Atlases[atlas], add => add(painter));
        return painter;
    }
}
