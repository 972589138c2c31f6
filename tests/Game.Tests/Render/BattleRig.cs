namespace Vyr.Tests;

/// <summary>The battle's authored camera and its companions, straight from the content folder.</summary>
internal static class BattleRig
{
    public static GameCamera Make() => Instantiate("Battle/CameraRig").GetInChildren<GameCamera>()!;

    public static SceneObject Instantiate(string path)
    {
        ComponentNames.Add(typeof(GameCamera).Assembly);
        return new Template(path, Read(path + ".template")).Instantiate();
    }

    public static string Read(string file) => File.ReadAllText(Path.Combine(SourceTree.Content, file));

    public static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"Expected {expected}, got {actual}");
}
