namespace Vyr.Tests;

/// <summary>Tables as a running script host makes them.</summary>
public sealed class FakeScripts : IDisposable
{
    private bool _running = true;

    public FakeScripts() => ScriptTables.Maker = () => new Table(this);

    /// <summary>Closes the host: its tables die, and a new host takes over.</summary>
    public FakeScripts Restart()
    {
        _running = false;
        return new FakeScripts();
    }

    public void Dispose()
    {
        _running = false;
        ScriptTables.Maker = null;
    }

    public sealed class Table(FakeScripts host) : Dictionary<object, object?>, IScriptTable
    {
        public bool IsLive => host._running;

        object? IScriptTable.this[object key] { set => this[key] = value; }
    }
}
