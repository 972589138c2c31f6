using System.Text;

namespace Engine;

/// <summary>One uniform of a program: the property that feeds it, its current value and its default.</summary>
internal struct UniformSlot
{
    public int Property, Location, Type, Size, Unit;
    public Vector4 Default, Last;

    /// <summary>What a sampler shows without a texture.</summary>
    public Texture DefaultTexture;

    /// <summary>Set for each object, not for each material.</summary>
    public bool IsOfObject;
}

/// <summary>A linked shader program.</summary>
internal sealed unsafe class GpuProgram
{
    private readonly int generation = Gpu.Generation;

    public readonly UniformSlot[] Slots;

    /// <summary>Indices into <see cref="Slots"/>.</summary>
    public readonly int[] ObjectSlots;

    private GpuProgram(int id)
    {
        Id = id;
        Slots = ReadSlots();
        ObjectSlots = [.. Enumerable.Range(0, Slots.Length).Where(i => Slots[i].IsOfObject)];
        foreach (var (name, block) in new[] { ("Frame", 0), ("Bones", 1) })
        {
            fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0"))
            {
                var index = Gl.GetUniformBlockIndex(id, text);
                if (index >= 0)
                    Gl.UniformBlockBinding(id, index, block);
            }
        }
    }

    ~GpuProgram() => Gpu.Discard(GpuKind.Program, Id, generation);

    /// <summary>The type of a uniform that is a matrix.</summary>
    public const int Matrix = Gl.FloatMat4;

    public int Id { get; }
    public bool IsLost => generation != Gpu.Generation || !Gpu.IsPresent;

    /// <summary>Null, with the compiler's log, when the source doesn't compile or link.</summary>
    public static GpuProgram? Link(string vertex, string fragment, out string complaint)
    {
        int v = Compile(Gl.VertexShader, vertex, out complaint), f = v == 0 ? 0 : Compile(Gl.FragmentShader, fragment, out complaint);
        if (f == 0)
            return null;
        var id = Gl.CreateProgram();
        Gl.AttachShader(id, v);
        Gl.AttachShader(id, f);
        Gl.LinkProgram(id);
        Gl.DeleteShader(v);
        Gl.DeleteShader(f);
        int done, length;
        Gl.GetProgramiv(id, Gl.LinkStatus, &done);
        if (done != 0)
            return new(id);
        Gl.GetProgramiv(id, Gl.InfoLogLength, &length);
        var log = stackalloc byte[length + 1];
        Gl.GetProgramInfoLog(id, length, &length, log);
        complaint = Encoding.UTF8.GetString(log, length);
        Gl.DeleteProgram(id);
        return null;
    }

    private static int Compile(int kind, string text, out string complaint)
    {
        complaint = "";
        var id = Gl.CreateShader(kind);
        var bytes = Encoding.UTF8.GetBytes(text);
        fixed (byte* source = bytes)
        {
            var at = source;
            var size = bytes.Length;
            Gl.ShaderSource(id, 1, &at, &size);
        }
        Gl.CompileShader(id);
        int done, length;
        Gl.GetShaderiv(id, Gl.CompileStatus, &done);
        if (done != 0)
            return id;
        Gl.GetShaderiv(id, Gl.InfoLogLength, &length);
        var log = stackalloc byte[length + 1];
        Gl.GetShaderInfoLog(id, length, &length, log);
        complaint = Encoding.UTF8.GetString(log, length);
        Gl.DeleteShader(id);
        return 0;
    }

    private UniformSlot[] ReadSlots()
    {
        Gpu.UseProgram(Id);
        int count;
        Gl.GetProgramiv(Id, Gl.ActiveUniforms, &count);
        List<UniformSlot> slots = [];
        var name = stackalloc byte[128];
        var values = stackalloc float[4];
        var unit = 0;
        for (var i = 0; i < count; i++)
        {
            int length, size, type;
            Gl.GetActiveUniform(Id, i, 128, &length, &size, &type, name);
            var location = Gl.GetUniformLocation(Id, name);
            if (location < 0)
                continue; // A member of a uniform block.
            var text = Encoding.ASCII.GetString(name, length);
            if (text.EndsWith("[0]"))
                text = text[..^3];
            var slot = new UniformSlot
            {
                Property = Shader.PropertyId(text),
                Location = location,
                Type = type,
                Size = size,
                Unit = -1,
                DefaultTexture = type == Gl.Sampler2DShadow ? RenderTexture.NoShadow : Texture.White,
                IsOfObject = text.StartsWith("_Object"),
            };
            if (type is Gl.Sampler2D or Gl.Sampler2DShadow)
            {
                slot.Unit = unit++;
                Gl.Uniform1i(location, slot.Unit);
            }
            else if (size == 1 && type != Gl.FloatMat4)
            {
                Gl.GetUniformfv(Id, location, values);
                var y = type == Gl.Float ? 0 : values[1];
                var z = type is Gl.FloatVec3 or Gl.FloatVec4 ? values[2] : 0;
                var w = type == Gl.FloatVec4 ? values[3] : 0;
                slot.Default = slot.Last = new(values[0], y, z, w);
            }
            slots.Add(slot);
        }
        return [.. slots];
    }

    public static void Set(ref UniformSlot slot, Vector4 value)
    {
        if (slot.Last == value)
            return;
        slot.Last = value;
        switch (slot.Type)
        {
            case Gl.Float: Gl.Uniform1fv(slot.Location, 1, (float*)&value); break;
            case Gl.FloatVec2: Gl.Uniform2fv(slot.Location, 1, (float*)&value); break;
            case Gl.FloatVec3: Gl.Uniform3fv(slot.Location, 1, (float*)&value); break;
            case Gl.FloatVec4: Gl.Uniform4fv(slot.Location, 1, (float*)&value); break;
            default: Gl.Uniform1i(slot.Location, (int)value.X); break;
        }
    }

    public static void Set(in UniformSlot slot, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* data = values)
            Gl.Uniform4fv(slot.Location, Math.Min(values.Length, slot.Size), (float*)data);
    }

    public static void Set(in UniformSlot slot, ReadOnlySpan<Matrix4x4> values)
    {
        fixed (Matrix4x4* data = values)
            Gl.UniformMatrix4fv(slot.Location, Math.Min(values.Length, slot.Size), 0, (float*)data);
    }

    public void Delete()
    {
        GC.SuppressFinalize(this);
        Gpu.Discard(GpuKind.Program, Id, generation);
    }
}
