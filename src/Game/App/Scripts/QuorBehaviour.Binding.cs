namespace Vyr.App;

// The panel's API for scripts: widget event handlers, and helpers for texts and objects.
public partial class QuorBehaviour
{
    /// <summary>Handlers of destroyed panels; the next panel to be created releases their Lua references.</summary>
    private static readonly List<ScriptFunction> clearButtons = [];

    private readonly List<ScriptFunction> buttons = [];

    // One handler for each event kind and object: a later one replaces the earlier.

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

    /// <summary>Adds a listener to a widget's change event, such as that of a toggle, a slider or a text field.</summary>
    public void AddOnChange(SceneObject? go, object onChange, ScriptFunction luafunc)
    {
        if (!go.IsAlive())
            return;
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
        if (!go.IsAlive())
            return;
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
        foreach (var function in clearButtons)
            function.Dispose();
        clearButtons.Clear();
    }

    // Texts

    public string ClampString(string str, int len) => str.Length > len ? str[..len] + "..." : str;

    /// <summary>A text's rough width: ASCII letters and digits count one, everything else two.</summary>
    public int GetChznLength(string str) => str.Sum(letter => char.IsAsciiLetterOrDigit(letter) ? 1 : 2);

    public int EnumToInt(Enum _enum) => LuaHelper.EnumToInt(_enum);

    // Objects

    public void Destroy(SceneObject ob) => EngineExtends.Destroy(ob);
    public void DestroyImmediate(SceneObject ob) => EngineExtends.DestroyImmediate(ob);
    public List<SceneObject> GetList() => [];
    public List<Vector3> GetVector3List() => [];
}
