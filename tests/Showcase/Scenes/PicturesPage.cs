namespace Showcase.Scenes;

public sealed class PicturesPage : IShowcaseScene
{
    private static readonly string[] Heroes = ["nova", "rook", "vesper", "lumen", "cog", "juno", "thorn", "shade", "atlas"];
    private static readonly int[] Awards = [1, 2, 101, 102, 103, 104, 105, 106];

    private static readonly string[] Names =
    [
        "UI/Logo", "UI/WindowIcon", "Map/worldmap_813001", "Map/worldmap_813002", "Map/worldmap_813004", "Map/worldmap_813005",
        .. Enumerable.Range(1, 12).Append(27).Append(28).Append(29).Select(number => $"UI/Loading_{number}"),
        "UI/Loading_Boss", "UI/Loading_Boss2",
        "UI/UI_TeamRoom_Bg", "UI/newbie_loading",
        .. Heroes.Select(hero => $"Player/Player_{hero}"),
        .. Enumerable.Range(0, 8).SelectMany(hero => (string[])[$"Skins/30000{hero}1", $"Skins/30000{hero}2"]), "Skins/3001001",
        "Skins/3001002",
        "Skins/330001", "Skins/340001", "Skins/340002", "Skins/341001",
        .. Enumerable.Range(1, 7).Select(rank => $"RankLv/RankLoad_{rank}"),
        .. Awards.Select(kind => $"Items/Award_{kind}"),
    ];

    public string About => "Loading screens, maps, portraits, cards, ranks and rewards";

    public void Open()
    {
        var shelf = new Shelf(262, 200, 5);
        foreach (var name in Names)
        {
            if (Assets.Find<Texture>("Textures/" + name) is not { } texture)
                continue;
            var cell = shelf.Add(name);
            var picture = new SceneObject("Picture", cell).Add<TextureWidget>();
            picture.Picture = texture;
            Shelf.Put(picture, new(texture.Width, texture.Height), 172, 3);
        }
        shelf.Finish();
    }
}
