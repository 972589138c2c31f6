namespace Vyr.Tests;

public sealed class EngineUtilTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void ObjectsAreFoundByNameAndPath()
    {
        var a = new SceneObject("A");
        var b = new SceneObject("B", a);
        var deep = new SceneObject("X", b);
        var direct = new SceneObject("X", a);
        Assert.Same(direct, EngineUtil.FindChildDeep(a, "X"));
        Assert.Equal(("/A", "A/B//X"), (EngineUtil.GetObjectPath(a), EngineUtil.GetObjectPath(deep)));
        Assert.Same(deep, EngineUtil.FindChildPath(null, EngineUtil.GetObjectPath(deep)));
        Assert.Null(EngineUtil.FindChildPath(null, "A/C/X"));

        b.LocalPosition = new(1, 2, 3);
        var copy = EngineUtil.Instantiate(b, direct)!;
        Assert.Equal("B", copy.Name);
        Assert.Equal(new Vector3(1, 2, 3), copy.LocalPosition);
        Assert.Equal(direct, copy.Parent);
    }

    [Theory]
    [InlineData("9876543.21", "9,876,543.21")]
    [InlineData("0.5", "0.5")]
    [InlineData("-9876", "-9,876")]
    [InlineData("1.2.3", "1")]
    [InlineData("abc", "abc")]
    public void MoneyIsGrouped(string money, string expected) => Assert.Equal(expected, EngineUtil.CovertMoneyFormat(money));

    [Fact]
    public void NumbersAreReadAndCut()
    {
        Assert.Equal("0", EngineUtil.CovertMoneyFormat(0f));
        Assert.Equal("9,876,543", EngineUtil.CovertMoneyFormat(9876543f));
        Assert.Equal("1,234.5", EngineUtil.CovertMoneyFormat(1234.5f));
        Assert.Equal("999.00", EngineUtil.CovertMoneyFormat(999));
        Assert.Equal([1, 0, 3], EngineUtil.ParseStringToInt("1,,3", ','));
        Assert.Equal([10, 170, -170, 0, 180, -180], new float[] { 370, -190, 190, 360, 180, -180 }.Select(EngineUtil.ConvertEulerAngles));
        Assert.Equal(-2.718f, EngineUtil.FixedPrecision(-2.71828f), 6);
    }

    [Fact]
    public void SavedObjectsComeBack()
    {
        var name = "save" + Guid.NewGuid();
        Directory.CreateDirectory(GamePath.DataPath);
        exGameUtility.Save(name, 3, new List<string> { "ü", "二" });
        Assert.Equal(["ü", "二"], exGameUtility.Load<List<string>>(name, 9));
        File.Delete($"{GamePath.DataPath}/{name}.bin");
        Assert.Empty(exGameUtility.Load<List<string>>(name, 9));
        Assert.Equal(44, exGameUtility.Encrypt("sixteen letters!").Length);
    }

    [Fact]
    public void MeshesAreSeenMeasuredAndSwitched()
    {
        var eye = new SceneObject("eye") { Position = new(0, 0, -10) }.Add<Camera>();
        var pair = new SceneObject("pair");
        foreach (var x in new[] { 0.5f, 3.5f })
            new SceneObject("box", pair) { Position = new(x, 0, 0) }.Add<MeshRenderer>().Mesh = new Mesh(Shapes.Box(Vector3.One));
        Assert.Equal((0f, 4f), (Utils.GetBoundsByRender(pair).Min.X, Utils.GetBoundsByRender(pair).Max.X));
        World.Run(2);
        Assert.True(EngineUtil.IsVisible(pair));
        EngineUtil.Visible(pair, false);
        World.Run(2);
        Assert.False(EngineUtil.IsVisible(pair));

        var flat = new SceneObject("flat").Add<Camera>();
        flat.IsOrthographic = true;
        flat.HalfHeight = 1;
        eye.FieldOfView = 90;
        Assert.True(Vector3.Distance(new(0.5f, -0.2f, 3), EngineUtil.TransToOrth(eye, flat, new(5, -2, 0), 3)) < 1e-4f);
    }

    [Fact]
    public void TheInterfaceHasItsOwnUnitsAndCamera()
    {
        Assert.Equal(new Vector2(Screen.Width, Screen.Height), EngineUtil.GetUIScreenSize());
        var root = UiRoot.Create();
        root.Height = Screen.Height * 2;
        Assert.Equal(new Vector2(Screen.Width, Screen.Height) * 2, EngineUtil.GetUIScreenSize());
        root.Object.GetInChildren<UiCamera>()!.Object.Tag = "MainCamera";
        Assert.Null(EngineUtil.MainCamera());
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.Add<Camera>();
        Assert.Same(eye, EngineUtil.MainCamera());
    }
}
