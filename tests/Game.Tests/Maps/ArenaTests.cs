using Packer.Maps;

namespace Vyr.Tests;

/// <summary>The arenas as fighters meet them: their solids, and what the tables place among them.</summary>
public sealed class ArenaTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    private static SceneObject Build(string map) => Build(map, Path.Combine(SourceTree.Content, "Scene", map + ".map"));

    private static SceneObject Build(string map, string file)
    {
        var solids = MapBuild.Recipes("Scene/" + map, file).Single(recipe => recipe.Path.EndsWith("/Colliders"));
        return new Template(map, new TextAsset(map, solids.Make()).Text).Instantiate();
    }

    private static CharacterController Fighter(Vector3 at)
    {
        var fighter = new SceneObject("Fighter") { Position = at }.Add<CharacterController>();
        fighter.Height = 1.8f;
        fighter.Radius = 0.4f;
        fighter.Center = new(0, 0.9f, 0);
        return fighter;
    }

    public static TheoryData<int> Maps =>
        [.. Directory.GetFiles(Path.Combine(SourceTree.Content, "Scene"), "*.map")
            .Select(file => int.Parse(Path.GetFileNameWithoutExtension(file).Split('_')[1]))];

    [Theory, MemberData(nameof(Maps))]
    public void WhateverContentPlacesStandsFreeOnTheGround(int id)
    {
        Build($"Level_{id}");
        MapCfgMgr.instance.Init(SourceTree.Table("Database/map"));
        MapEntitiesCfgMgr.instance.Init(SourceTree.Table("Database/map_entities"));
        var groups = MapCfgMgr.instance.MapIdConfigsListDic.Values.Concat(
            MapCfgMgr.instance.ModeIdConfigsListDic.Values.SelectMany(rows => rows))
            .Where(row => row.MapId == id).Select(row => row.MapEntitiesGroupId).ToHashSet();
        var placed = groups.Where(MapEntitiesCfgMgr.instance.MapIdTriggersList.ContainsKey)
            .SelectMany(group => MapEntitiesCfgMgr.instance.MapIdTriggersList[group]).ToList();
        Assert.NotEmpty(placed);
        var found = new Collider[1];
        // An area may lie around something, like the one around the fountain.
        var blocked = placed.Where(entity => !entity.Name.StartsWith("Area")).Where(entity =>
        {
            var at = new Vector3(entity.PosX, 0, entity.PosZ);
            return Physics.OverlapCapsule(at + new Vector3(0, 0.5f, 0), at + new Vector3(0, 1.4f, 0), 0.35f, found) > 0
                || !Physics.RayCast(at + Mathx.Up, -Mathx.Up, out var ground, 2) || ground.Object.Tag != "ground";
        });
        Assert.Empty(blocked.Select(entity => $"{entity.Id} '{entity.Name}' at {entity.PosX}, {entity.PosZ}").Distinct());
    }

    [Theory, MemberData(nameof(Maps))]
    public void AllFreeGroundOfAMapInContentIsConnected(int id)
    {
        const float cell = 0.25f;
        var floor = Build($"Level_{id}").Find("ground")!;
        var size = floor.Get<BoxCollider>()!.Size;
        var corner = floor.Position - size / 2;
        var found = new Collider[1];
        var free = (
            from x in Enumerable.Range((int)(corner.X / cell), (int)(size.X / cell))
            from z in Enumerable.Range((int)(corner.Z / cell), (int)(size.Z / cell))
            where Physics.OverlapCapsule(new(x * cell, 0.6f, z * cell), new(x * cell, 1.3f, z * cell), 0.5f, found) == 0
            select (X: x, Z: z)).ToHashSet();
        Assert.True(free.Count * cell * cell > size.X * size.Z / 2, "More than half of the arena is blocked");

        Stack<(int X, int Z)> front = new([free.First()]);
        while (front.TryPop(out var at))
        {
            if (!free.Remove(at))
                continue;
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
                front.Push((at.X + x, at.Z + z));
        }
        Assert.Empty(free.Select(at => (at.X * cell, at.Z * cell)));
    }

    [Theory]
    [InlineData("crates 0 0 size=2,2,1.1", null)]
    [InlineData("crates 0 0 size=2,2,1.7", null)]
    [InlineData("crates 0 0 size=2,2,1.3", "yard.map, line 2: the solid at 0, 0 ends at 1.3 m, between low and tall")]
    [InlineData("crates 0 0 szie=2,2,1.1", "yard.map, line 2: 'crates' has no 'szie'")]
    [InlineData("crates 0 0 size=2,wide", "yard.map, line 2: 'wide' is no number")]
    [InlineData("crates 0 size=2,2,1.1", "yard.map, line 2: a line begins with a part and its place, x and z")]
    [InlineData("light sun=dusk", "yard.map, line 2: 'dusk' is not a colour")]
    [InlineData("warehouse 0 0 size=9,5,2", null)]
    [InlineData("warehouse 0 0 size=9,5,5", "roofs hide")]
    [InlineData("warehouse 0 14 size=9,5,9", "roofs hide")]
    [InlineData("warehouse 0 -14 size=9,5,9", null)]
    public void ThePackerRefusesMistakesCoverOfDoubtfulHeightAndRoofsThatHideThePlayer(string line, string? complaint)
    {
        var folder = Directory.CreateTempSubdirectory("map").FullName;
        var file = Path.Combine(folder, "yard.map");
        File.WriteAllText(file, $"floor 0 0 size=20,20,1\n{line}");
        var error = Record.Exception(() => Build("yard", file));
        Directory.Delete(folder, true);
        if (complaint == null)
            Assert.Null(error);
        else
            Assert.Contains(complaint, error?.Message);
    }

    [Fact]
    public void ABombSiteIsPaintedWhereTheTableHasItsCorners()
    {
        var site = BombSites.Lines("(0,0,0)(1,0,0):(14,0,9)(14,0,15)(18,0,12)").Last();

        Assert.Equal((new Vector3(16, 0, 12), "4,6", "B"), (site.Place, site.Values["size"], site.Values["letter"]));
    }

    [Fact]
    public void NobodyLeavesTheArena()
    {
        Build("Level_813001");
        for (var turn = 0; turn < 360; turn += 5)
        {
            var fighter = Fighter(new(0, 6, 9.2f));
            for (var step = 0; step < 400; step++)
                fighter.Move(Mathx.Euler(0, turn, 0).Rotate(Mathx.Forward) * 0.2f);
            Assert.InRange(fighter.Object.Position.X, -30.5f, 30.5f);
            Assert.InRange(fighter.Object.Position.Z, -20.5f, 20.5f);
            SceneObject.DestroyNow(fighter.Object);
        }
    }
}
