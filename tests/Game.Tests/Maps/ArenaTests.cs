using Packer;

namespace Vyr.Tests;

/// <summary>The arenas as fighters meet them: their solids, and what the tables place among them.</summary>
public sealed class ArenaTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    private static void Build(string map) => Build(map, Path.Combine(SourceTree.Content, "Scene", map + ".map"));

    private static void Build(string map, string file)
    {
        var solids = MapBuild.Recipes("Scene/" + map, file).Single(recipe => recipe.Path.EndsWith("/Colliders"));
        new Template(map, new TextAsset(map, solids.Make()).Text).Instantiate();
    }

    private static CharacterController Fighter(Vector3 at)
    {
        var fighter = new SceneObject("Fighter") { Position = at }.Add<CharacterController>();
        (fighter.Height, fighter.Radius, fighter.Center) = (1.8f, 0.4f, new(0, 0.9f, 0));
        return fighter;
    }

    [Theory]
    [InlineData("Level_813001", 813001)]
    [InlineData("Level_813002", 813002)]
    public void WhateverTheTablesPlaceStandsFreeOnTheGround(string map, int id)
    {
        Build(map);
        MapCfgMgr.instance.Init(SourceTree.Table("Database/map"));
        MapEntitiesCfgMgr.instance.Init(SourceTree.Table("Database/map_entities"));
        var groups = MapCfgMgr.instance.MapIdConfigsListDic.Values.Concat(MapCfgMgr.instance.ModeIdConfigsListDic.Values.SelectMany(rows => rows))
            .Where(row => row.MapId == id).Select(row => row.MapEntitiesGroupId).ToHashSet();
        var placed = groups.Where(MapEntitiesCfgMgr.instance.MapIdTriggersList.ContainsKey).SelectMany(group => MapEntitiesCfgMgr.instance.MapIdTriggersList[group]).ToList();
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

    public static TheoryData<string, (float X, float Z)[]> Lanes => new()
    {
        { "quay", [(-28, 0), (-28, 10), (-20, 14.5f), (-4, 14.5f), (3.5f, 11.5f), (3.5f, 18.5f), (20, 18), (20, 12), (28, 10), (28, 0)] },
        { "middle", [(-20, 0), (-9, 0), (-3, 3), (3, 3), (9, 0), (20, 0), (27, 0)] },
        { "market", [(-28, 0), (-28, -10), (-20, -12), (-20, -18), (-3.5f, -18.5f), (-3.5f, -11.5f), (4, -14.5f), (20, -14.5f), (28, -10), (28, 0)] },
    };

    [Theory]
    [MemberData(nameof(Lanes))]
    public void EachLaneLeadsFromCampToCamp(string lane, (float X, float Z)[] way)
    {
        Build("Level_813001");
        var fighter = Fighter(new(-27, 0, 0));
        foreach (var (x, z) in way)
        {
            var goal = new Vector3(x, 0, z);
            for (var steps = 0; Vector3.Distance(fighter.Object.Position, goal) > 0.2f; steps++)
            {
                Assert.True(steps < 500, $"{lane}: stuck at {fighter.Object.Position} on the way to {goal}");
                fighter.Move(Mathx.Normalize(goal - fighter.Object.Position) * 0.1f + new Vector3(0, -20, 0));
                Assert.True(fighter.IsGrounded && Math.Abs(fighter.Object.Position.Y) < 0.01f, $"{lane}: no floor at {fighter.Object.Position}");
            }
        }
    }

    [Theory]
    [InlineData("stairs 0 0 size=3,3,1.5")]
    [InlineData("ramp 0 0 size=3,3,1.5")]
    public void StairsAndRampsLeadUpToTheirBack(string line)
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, $"floor 0 0 size=20,20,1\n{line}\nsolid 0 -3 size=3,3,1.5");
        Build("steps", file);
        File.Delete(file);
        var fighter = Fighter(new(0, 0, 3));
        for (var step = 0; step < 60; step++)
            fighter.Move(new(0, -1, -0.1f));
        Assert.Equal(1.5f, fighter.Object.Position.Y, 0.01f);
        Assert.Equal(-3, fighter.Object.Position.Z, 0.01f);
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
