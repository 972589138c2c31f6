using Packer.Art;

namespace Vyr.Tests;

public sealed class ArtKitTests
{
    public ArtKitTests() => GunModels.Read(SourceTree.Content);

    /// <summary>The tables name pictures by number or word; pages put the prefix before it.</summary>
    [Theory]
    [InlineData("skill", "img_id", "Skill_", "Icons")]
    [InlineData("talent", "img_id", "", "Icons")]
    [InlineData("gun", "img_id", "Gun_", "Icons")]
    [InlineData("gun", "img_id", "", "Icons")]
    [InlineData("npc_weapons", "img_id", "Gun_", "Icons")]
    [InlineData("achievement", "img_id", "Achievement_", "Icons")]
    [InlineData("group_feats_lv", "img_id", "", "Icons")]
    [InlineData("brawl_map", "img_id", "Brawl_", "Icons")]
    [InlineData("relationship", "relationship_icon", "RelationStatus_", "Icons")]
    [InlineData("hero", "icon", "Head_", "Heads")]
    [InlineData("hero", "id", "Head_", "Heads")]
    [InlineData("npc_hero", "icon", "", "Heads")]
    [InlineData("head_frame", "img_id", "Frame_", "Heads")]
    [InlineData("country", "img_id", "Country_", "Heads")]
    [InlineData("rank_info", "icon", "Rank_", "Heads")]
    [InlineData("item", "img_id", "Item_", "Items")]
    [InlineData("box", "img_id", "Box_", "Items")]
    public void EveryPictureThatContentNamesIsInItsAtlas(string table, string column, string prefix, string atlas)
    {
        var file = new TabFile(table, SourceTree.Table("Database/" + table).Text);
        var at = Array.IndexOf(file.Title, column);
        var names = file.Body.Select(row => prefix + row[at]).Distinct().ToList();
        Assert.NotEmpty(names);
        Assert.Empty(names.Except(ArtKit.Painter(atlas).Names));
    }

    [Fact]
    public void APortraitHoldsTheGunOfItsOutfit() => Assert.Equal("cannon_atlas_b", GunModels.Held[3001002]);

    [Fact]
    public void NoAtlasHasTwoPicturesOfOneName() =>
        Assert.All(ArtKit.Atlases.Keys, atlas =>
            Assert.Empty(ArtKit.Painter(atlas).Names.GroupBy(name => name).Where(group => group.Count() > 1).Select(group => group.Key)));
}
