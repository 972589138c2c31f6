/*
 * Stores values sparsely: slots maps a property id to a place in a dense list of entries, and At
 * is the way in for writes, adding an entry when the id is new. Each entry has a vector for
 * numbers and colours and a reference for textures, matrices and arrays, and writing one leaves
 * the other alone. The getters go through TryGet, which adds nothing. Overloads that take a name
 * resolve it to an id and follow the same path.
 */
namespace Engine;

/// <summary>
/// Shader property values by <see cref="Shader.PropertyId"/>: the store behind materials, per-renderer overrides and globals.
/// </summary>
public class PropertySet : EngineObject
{
    private struct Entry
    {
        public int Id;
        public Vector4 Value;
        public object? Resource;
    }

    // Each id's index in the entries, plus one. Ids are few and dense, so a look-up is one array read.
    private ushort[] slots = [];
    private Entry[] entries = [];
    /// <summary>
    /// Entries in use, packed at the front of the array; the rest is spare capacity.
    /// </summary>
    private int count;

    /// <summary>Changes with every write.</summary>
    internal int Version { get; private set; }

    /// <summary>
    /// Replaces the whole vector, so writing a float also zeroes y, z and w.
    /// </summary>
    public void Set(int id, float value) => At(id).Value = new(value, 0, 0, 0);
    public void Set(int id, Vector4 value) => At(id).Value = value;
    public void Set(int id, Color value) => At(id).Value = value.AsVector();
    public void Set(int id, Texture? value) => At(id).Resource = value;

    public void Set(int id, in Matrix4x4 value)
    {
        ref var entry = ref At(id);
        // The one-element array of an earlier write is overwritten in place, so setting a matrix
        // again allocates nothing.
        if (entry.Resource is not Matrix4x4[] { Length: 1 } own)
            entry.Resource = own = new Matrix4x4[1];
        own[0] = value;
    }

    /// <summary>Arrays are kept, not copied.</summary>
    public void Set(int id, Vector4[] values) => At(id).Resource = values;

    /// <inheritdoc cref="Set(int, Vector4[])"/>
    public void Set(int id, Matrix4x4[] values) => At(id).Resource = values;

    public void Set(string name, float value) => Set(Shader.PropertyId(name), value);
    public void Set(string name, Vector4 value) => Set(Shader.PropertyId(name), value);
    public void Set(string name, Color value) => Set(Shader.PropertyId(name), value);
    public void Set(string name, Texture? value) => Set(Shader.PropertyId(name), value);
    public void Set(string name, in Matrix4x4 value) => Set(Shader.PropertyId(name), value);

    public float GetFloat(int id) => GetVector(id).X;
    /// <summary>
    /// GetFloat and GetColor read through this method, so an override changes them too; GetTexture
    /// and GetMatrix bypass it.
    /// </summary>
    public virtual Vector4 GetVector(int id) => TryGet(id, out var value, out _) ? value : default;
    public Color GetColor(int id) => GetVector(id) is var v ? new(v.X, v.Y, v.Z, v.W) : default;
    public Texture? GetTexture(int id) => TryGet(id, out _, out var resource) ? (resource as Texture).OrNull() : null;
    public Matrix4x4 GetMatrix(int id) =>
        TryGet(id, out _, out var resource) && resource is Matrix4x4[] { Length: > 0 } m ? m[0] : Matrix4x4.Identity;

    public float GetFloat(string name) => GetFloat(Shader.PropertyId(name));
    public Vector4 GetVector(string name) => GetVector(Shader.PropertyId(name));
    public Color GetColor(string name) => GetColor(Shader.PropertyId(name));
    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyId(name));

    public bool Has(int id) => (uint)id < slots.Length && slots[id] != 0;

    internal bool TryGet(int id, out Vector4 value, out object? resource)
    {
        // A negative id turns into a huge unsigned number and fails the range check, so it reads
        // as absent. A slot of 3 means entries[2].
        if ((uint)id < slots.Length && slots[id] is > 0 and var slot)
        {
            ref var entry = ref entries[slot - 1];
            value = entry.Value;
            resource = entry.Resource;
            return true;
        }
        value = default;
        resource = null;
        return false;
    }

    /// <summary>
    /// Use the returned reference before the next call, because growth moves the entries to a new
    /// array. Every call counts as a write, even if the value stays the same.
    /// </summary>
    private ref Entry At(int id)
    {
        Version++;
        if (id >= slots.Length)
            Array.Resize(ref slots, Math.Max(id + 1, Shader.PropertyCount));
        if (slots[id] == 0)
        {
            if (count == entries.Length)
                Array.Resize(ref entries, Math.Max(4, count * 2));
            entries[count].Id = id;
            // The count rises before it is stored, so the first entry gets slot 1 and 0 keeps
            // meaning absent.
            slots[id] = (ushort)++count;
        }
        return ref entries[slots[id] - 1];
    }

    public void ClearProperties()
    {
        Array.Clear(slots);
        // At fills in only the id of a new entry, so old values would resurface there if they were
        // not wiped.
        Array.Clear(entries);
        count = 0;
        Version++;
    }

    public void CopyProperties(PropertySet from)
    {
        ClearProperties();
        for (var i = 0; i < from.count; i++)
        {
            ref var entry = ref from.entries[i];
            ref var own = ref At(entry.Id);
            own.Value = entry.Value;
            // Set overwrites a single matrix in place, so the copy needs its own array. Textures
            // and other arrays are shared by both sets.
            own.Resource = entry.Resource is Matrix4x4[] { Length: 1 } matrix ? new[] { matrix[0] } : entry.Resource;
        }
    }
}
