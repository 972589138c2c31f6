namespace Packer;

/// <summary>Everything the kits need to know of somebody who fights: names and ids are those of the tables.</summary>
internal sealed record Hero(string Name, int Id, Physique Shape, Func<bool, ModelData> Make)
{
    public Gait Gait { get; init; } = new();
    public Hold[] Holds { get; init; } = [Hold.Rifle];

    public static readonly Hero[] All =
    [
        new("nova", 300000, Nova.Shape, Nova.Make),
        new("rook", 300001, Rook.Shape, Rook.Make),
        new("vesper", 300002, Vesper.Shape, Vesper.Make),
        new("lumen", 300003, Lumen.Shape, Lumen.Make),
        new("cog", 300004, Cog.Shape, Cog.Make),
        new("juno", 300005, Juno.Shape, Juno.Make),
        new("thorn", 300006, Thorn.Shape, Thorn.Make),
        new("shade", 300007, Shade.Shape, Shade.Make),
    ];
}
