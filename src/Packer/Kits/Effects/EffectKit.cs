/*
 * Turns one table of named formulas into recipes for textures and their materials, and adds the
 * recipes for the effect meshes. Each row yields a texture and two materials that refer to it by
 * path, so a new row is enough to add all three. The meshes come from EffectMeshes instead.
 * Painting, mesh building and text encoding sit behind delegates, so listing the recipes does none
 * of that work.
 */
using System.Text;

namespace Packer.Effects;

/// <summary>
/// The textures, materials and meshes of the effects in content/Effects. Each texture has two materials: "Materials/Effects/Smoke" is
/// alpha-blended, and "Materials/Effects/SmokeGlow" is additive and drawn later.
/// </summary>
public sealed class EffectKit : IKit
{
    /// <summary>
    /// A row holds one formula or four, and Size is the side of one frame: the four frames of Star,
    /// at 128 each, make a sheet of 256 by 256 pixels.
    /// </summary>
    private static readonly (string Name, int Size, Formula[] Formulas)[] Pictures =
    [
        ("Star", 128, Four(EffectPictures.Star)),
        ("Flame", 128, Four(EffectPictures.Flame)),
        ("Smoke", 128, Four(EffectPictures.Smoke)),
        ("Blaze", 128, Four(EffectPictures.Blaze)),
        ("Bolt", 128, Four(EffectPictures.Bolt)),
        ("Shard", 64, Four(kind => EffectPictures.Shard(kind, 0.9f))),
        ("Splinter", 64, Four(kind => EffectPictures.Shard(kind, 0.26f))),
        ("Ring", 256, [EffectPictures.Ring]),
        ("Wave", 256, [EffectPictures.Wave]),
        ("Disc", 128, [EffectPictures.Disc]),
        ("Cog", 128, [EffectPictures.Cog]),
        ("Cracks", 512, [EffectPictures.Cracks]),
        ("Slash", 256, [EffectPictures.Slash]),
        ("Hexagon", 64, [EffectPictures.Hexagon]),
        ("Bubble", 256, [EffectPictures.Bubble]),
        ("HexBubble", 512, [EffectPictures.HexBubble]),
        ("Column", 128, [EffectPictures.Column]),
        ("Thorn", 128, [EffectPictures.Thorn]),
        ("FivePoints", 64, [EffectPictures.FivePoints]),
        ("Eye", 128, [EffectPictures.Eye]),
        ("Chevron", 128, [EffectPictures.Chevron]),
        ("Plus", 64, [EffectPictures.Plus]),
        ("Case", 64, [EffectPictures.Case]),
        ("WarnCircle", 512, [EffectPictures.Warning(360)]),
        ("WarnSector", 512, [EffectPictures.Warning(100)]),
        ("Line", 32, [EffectPictures.Line]),
        ("Wall", 128, [EffectPictures.Wall]),
    ];

    public IEnumerable<Recipe> Recipes =>
    [
        .. Pictures.Select(picture =>
            new Recipe($"Textures/Effects/{picture.Name}", "texture", () => FormulaPicture.Paint(picture.Size, picture.Formulas))),
        .. Pictures.Select(picture => Material(picture.Name, "", "")),
        .. Pictures.Select(picture => Material(picture.Name, "Glow", "blend additive\nqueue Transparent+10\n")),
        Recipe.Model("Models/Effects/wall", EffectMeshes.Wall),
        .. EffectMeshes.Solid.Select(thing => Recipe.Model($"Models/Effects/{thing.Name}", () => EffectMeshes.Make(thing.Build))),
    ];

    /// <summary>
    /// Frames are laid out two per row, so kinds 0 and 1 form the upper row of the sheet and kinds
    /// 2 and 3 the lower.
    /// </summary>
    private static Formula[] Four(Func<int, Formula> formula) => [formula(0), formula(1), formula(2), formula(3)];

    /// <summary>
    /// The blend text goes straight in front of _MainTex, so it must be empty or end with its own
    /// line break.
    /// </summary>
    private static Recipe Material(string picture, string ending, string blend) =>
        new($"Materials/Effects/{picture}{ending}", "material", () =>
            Encoding.UTF8.GetBytes($"shader Unlit\n{blend}_MainTex Textures/Effects/{picture}\n"));
}
