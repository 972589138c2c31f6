/*
 * Checks that a map's description turns into objects, lightmaps and light probes, and that faulty
 * entries are reported without stopping the rest. The constructor supplies a small map called Quay
 * through Asset.Source, and a test builds it by stepping through what LevelLoader.Open returns. A
 * last test reads the descriptions of real arenas by way of the packer. Asset.Source and the log
 * event are static, so Dispose gives both back.
 */
namespace Vyr.Tests;

public sealed class LevelLoaderTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> errors = [];

    public LevelLoaderTests()
    {
        EngineLog.Written += Listen;
        // Several entries are odd on purpose. Only the file name up to its first dot counts, so
        // "a/b.c/Crate.old.template" finds Crate, while the dot in the folder's name does no harm.
        // Barrel has no template, Nail no object, and Nobody is a parent that doesn't exist.
        Dictionary<string, EngineObject> content = new()
        {
            ["Scene/Quay/Crate"] = new Template("Crate", "object Crate\n  MeshRenderer\n  object Lid\n    MeshRenderer"),
            ["Scene/Quay/Light"] = new Texture(1, 1),
            ["Scene/Quay/Quay"] = new TextAsset("Quay", """
                {
                  "Cameras": [{"Path": "Scene/Quay/Crate.template", "Name": "Eye", "Parent": "Nobody", "Scale": [1, 1, 1]}],
                  "SceneGos": [
                    {"Path": "a/b.c/Crate.old.template", "Name": "Box", "Parent": "Yard", "Pos": [1, 2, 3], "Rotation": [0, 90, 0], "Scale": [2, 2, 2]},
                    {"Path": "Barrel", "Name": "Barrel"}
                  ],
                  "Shadows": [{"Path": "Crate", "Name": "Shadow"}],
                  "MeshRenders": [
                    {"prefabName": "Box", "GoName": "Lid", "LightMapData": {"Index": 0, "ScaleOffset": [0.5, 0.5, 0.25, 0], "RTIndex": 3, "RTScaleOffset": [0.25, 0.25, 0, 0.5]}},
                    {"prefabName": "Box", "GoName": "Box", "LightMapData": {"Index": -1}},
                    {"prefabName": "Box", "GoName": "Nail"}
                  ],
                  "LightMapInfos": [{"FarName": "Light", "NearName": ""}],
                  "BakedProbes": [{"Pos": [0, 1, 0], "ccList": [{"Channel": 2, "Index": 8, "ColorValue": 0.5}]}]
                }
                """),
        };
        // An asset of another type than the one asked for counts as missing.
        Asset.Source = (path, type) => content.GetValueOrDefault(path) is { } found && type.IsInstanceOfType(found) ? found : null;
    }

    public void Dispose()
    {
        Asset.Source = null;
        EngineLog.Written -= Listen;
        world.Dispose();
    }

    private void Listen(LogKind kind, string text)
    {
        if (kind == LogKind.Error)
            errors.Add(text);
    }

    [Fact]
    [Logs("Scene/Quay 's Barrel is null", "找不到場景物件:Nail<MeshRenderer>組件")]
    public void AMapIsBuiltFromItsDescription()
    {
        var worldObject = new SceneObject("World") { Position = new(10, 0, 0) };
        // The parent is moved and scaled so that the two readings of a position differ. The box
        // must stand at (1, 2, 3); taken relative to the yard it would be at (3, 6, 59).
        var yard = new SceneObject("Yard") { Position = new(0, 0, 50), LocalScale = new(3) };
        // Two lightmaps are there already, so the map's own is appended as the third and its index
        // 0 becomes 2.
        Lightmap.All = [new(null), new(null)];
        // Build does its work only while it is stepped, so the empty loop runs it to the end.
        for (var steps = LevelLoader.Open("Quay")!.Build(); steps.MoveNext();)
        {
        }

        var box = Scene.Find("Box")!;
        Assert.Same(yard, box.Parent);
        Assert.True(Vector3.Distance(new(1, 2, 3), box.Position) < 1e-4f);
        // A quarter turn about the vertical axis takes forward to right.
        Assert.True(Vector3.Distance(Mathx.Right, box.Rotation.Rotate(Mathx.Forward)) < 1e-5f);
        Assert.Equal(new Vector3(2), box.LocalScale);
        // An unknown parent is replaced by the object named World, and no error is logged for it.
        Assert.Same(worldObject, Scene.Find("Eye")!.Parent);
        Assert.NotNull(Scene.Find("Shadow"));

        var lid = NScene.GetMeshRendererByName("Box", "Lid")!;
        Assert.Equal(3, Lightmap.All.Count);
        Assert.Equal(2, lid.LightmapIndex);
        Assert.Equal(new Vector4(0.5f, 0.5f, 0.25f, 0), lid.LightmapPlace);
        // The description names no near map, which selects the plain mode.
        Assert.Equal(LightmapMode.Plain, Lightmap.Mode);
        // The live light's index is taken over as it is, unlike the lightmap's, which is shifted.
        Assert.Equal(3, lid.LiveLightIndex);
        Assert.Equal(new Vector4(0.25f, 0.25f, 0, 0.5f), lid.LiveLightPlace);
        var unlit = NScene.GetMeshRendererByName("Box", "Box")!;
        // An index of -1 means no lightmap and must not be shifted, or it would become 1. A live
        // index that is left out reads as -1 too.
        Assert.Equal((-1, -1), (unlit.LightmapIndex, unlit.LiveLightIndex));
        Assert.Equal(1, LightProbes.Count);
        Assert.Equal(["Scene/Quay 's Barrel is null!", "找不到場景物件:Nail<MeshRenderer>組件"], errors);
    }

    [Fact]
    [Logs("Scene/Quay 's Barrel is null", "找不到場景物件:Nail<MeshRenderer>組件", "There is no Template 'Scenes/Common'")]
    public void LightBelongsToTheSceneThatBroughtIt()
    {
        for (var steps = LevelLoader.Open("Quay")!.Build(); steps.MoveNext();)
        {
        }
        // This scene has no template here, yet loading it still clears the light of the map
        // before.
        Scene.Load("Common");
        Assert.Empty(Lightmap.All);
        Assert.Equal(0, LightProbes.Count);
        Assert.Equal(LightmapMode.Directional, Lightmap.Mode);
    }

    [Fact]
    [Logs("There is no description of the scene")]
    public void WithoutAParentObjectsStandAtTheTop()
    {
        // Neither Yard nor World exists in this test, so the object gets no parent at all.
        NScene.LoadOneSceneObject(new() { Path = "Crate", Parent = "Yard", Name = "Box", Pos = new(4, 0, 0) }, "Quay");
        Assert.Equal((null, new Vector3(4, 0, 0)), (Scene.Find("Box")!.Parent, Scene.Find("Box")!.Position));
        Assert.Null(LevelLoader.Open("Nowhere"));
        Assert.Null(NScene.GetMeshRendererByName("Nobody", "Lid"));
    }

    [Theory]
    [InlineData("Level_813001")]
    [InlineData("Level_813002")]
    public void TheArenasDescriptionsAreRead(string map)
    {
        var file = Path.Combine(SourceTree.Content, "Scene", map + ".map");
        // A map yields several recipes; the one whose path repeats the map's name is the
        // description. Single fails if it is missing or there twice.
        var recipe = Packer.Maps.MapBuild.Recipes("Scene/" + map, file).Single(recipe => recipe.Path == $"Scene/{map}/{map}");
        var description = SerializeSceneObject.Read(new(map, recipe.Make()))!;
        Assert.NotEmpty(description.SceneGos);
        // Holds the arenas to one rule: each object hangs under World at its natural size.
        Assert.All([.. description.SceneGos, .. description.Lights, .. description.Colliders],
            info => Assert.Equal(("World", Vector3.One), (info.Parent, info.Scale)));
    }
}
