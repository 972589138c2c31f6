namespace Showcase.Scenes;

public sealed class ScriptedPanel : IShowcaseScene
{
    public string About => "A panel that a Lua script opens, fills and answers for";

    public void Open()
    {
        Backdrop.Hall();
        var root = UiKit.Open();
        var state = new ScriptState();
        foreach (var type in new[] { typeof(Assets), typeof(Template), typeof(SceneObject), typeof(Label), typeof(Sprite), typeof(Button),
            typeof(Grid), typeof(Vector2), typeof(Vector3), typeof(Color), typeof(TweenScale) })
            state.Register("", type);
        state.Register("", typeof(UiTheme), "Theme");
        using var script = new StreamReader(typeof(ScriptedPanel).Assembly.GetManifestResourceStream("Pages/Locker.lua")!);
        state.Run("Locker = (function() " + script.ReadToEnd() + "\nend)()", "Locker.lua");
        state.Call("Locker.Open", root.Object);
        root.Object.Add<ScriptLooper>().State = state;
    }
}
