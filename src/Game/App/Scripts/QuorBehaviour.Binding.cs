namespace Vyr.App;

// What scripts do with a panel: answer to its widgets, and some small things that Lua can't do itself.
public partial class QuorBehaviour
{
    /// <summary>Functions of panels that are gone. The next one to come gives them back to the scripts.</summary>
    private static readonly List<ScriptFunction> clearButtons = [];

    private readonly List<ScriptFunction> buttons = [];

    // One function for each kind of event and object: a later one takes the place of the earlier.

    public void AddClick(SceneObject? go, ScriptFunction luafunc) =>
        Bind(go, luafunc, (widget, events) => events.Click.Set(_ => luafunc.Call(widget, extItem)));

    public void AddPress(SceneObject? go, ScriptFunction luafunc) =>
        Bind(go, luafunc, (widget, events) => events.Press.Set((_, isDown) => luafunc.Call(widget, extItem, isDown)));

    public void AddLongPress(SceneObject? go, ScriptFunction luafunc) =>
        Bind(go, luafunc, (widget, events) => events.LongPress.Set(_ => luafunc.Call(widget, extItem)));

    public void AddDragStart(SceneObject? go, ScriptFunction luafunc) =>
        Bind(go, luafunc, (_, events) => events.DragStart.Set(_ => luafunc.Call()));

    public void AddDrag(SceneObject? go, ScriptFunction luafunc) =>
        Bind(go, luafunc, (_, events) => events.Drag.Set((_, delta) => luafunc.Call(delta)));

    public void AddDragEnd(SceneObject? go, ScriptFunction luafunc) =>
        Bind(go, luafunc, (_, events) => events.DragEnd.Set(_ => luafunc.Call()));

    /// <summary>Joins those who hear of a widget's changes, such as those of a toggle, a slider or a text field.</summary>
    public void AddOnChange(SceneObject? go, object onChange, ScriptFunction luafunc)
    {
        if (!go.IsAlive()) return;
        void Tell() => luafunc.Call(go, extItem);
        switch (onChange)
        {
            case Signal changed: changed.Add(Tell); break;
            case Signal<bool> changed: changed.Add(_ => Tell()); break;
            case Signal<float> changed: changed.Add(_ => Tell()); break;
            case Signal<int> changed: changed.Add(_ => Tell()); break;
            case Signal<string> changed: changed.Add(_ => Tell()); break;
            default: throw new ArgumentException("That is no list of callbacks.", nameof(onChange));
        }
        buttons.Add(luafunc);
    }

    private void Bind(SceneObject? go, ScriptFunction luafunc, Action<SceneObject, UiEvents> bind)
    {
        if (!go.IsAlive()) return;
        bind(go, UiEvents.Of(go));
        buttons.Add(luafunc);
    }

    public void RemoveButtons()
    {
        clearButtons.AddRange(buttons);
        buttons.Clear();
    }

    public void ClearClick()
    {
        foreach (var function in clearButtons) function.Dispose();
        clearButtons.Clear();
    }

    // Texts

    public string ClampString(string str, int len) => str.Length > len ? str[..len] + "..." : str;

    /// <summary>How wide a text is, roughly: plain letters and digits count one, everything else two.</summary>
    public int GetChznLength(string str) => str.Sum(letter => char.IsAsciiLetterOrDigit(letter) ? 1 : 2);

    public int EnumToInt(Enum _enum) => LuaHelper.EnumToInt(_enum);

    // Objects

    public void Destroy(SceneObject ob) => EngineExtends.Destroy(ob);
    public void DestroyImmediate(SceneObject ob) => EngineExtends.DestroyImmediate(ob);
    public List<SceneObject> GetList() => [];
    public List<Vector3> GetVector3List() => [];
}
