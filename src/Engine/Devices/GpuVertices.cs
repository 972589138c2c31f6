using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The vertex attributes. The numbers are the attribute locations of all shaders.</summary>
internal enum VertexSlot { Position, Normal, Uv, Color, Uv2, Tangent, Joints, Weights, Instance, LiveUv = Instance + 4 }

/// <summary>Per-instance data: the three rows of the model matrix, and the rectangle in the lightmap.</summary>
internal struct InstanceData
{
    public Vector4 Row0, Row1, Row2, Lightmap;

    public InstanceData(in Matrix4x4 m, Vector4 lightmap)
    {
        Row0 = new(m.M11, m.M21, m.M31, m.M41);
        Row1 = new(m.M12, m.M22, m.M32, m.M42);
        Row2 = new(m.M13, m.M23, m.M33, m.M43);
        Lightmap = lightmap;
    }
}

/// <summary>The vertex and index buffers of a mesh on the GPU, one buffer for each vertex attribute.</summary>
internal sealed unsafe class GpuVertices
{
    private readonly int generation = Gpu.Generation;
    private readonly int[] buffers = new int[(int)VertexSlot.LiveUv + 1];
    private readonly int array;
    private int indices;
    private bool isInstanced;

    public GpuVertices()
    {
        int id;
        Gl.GenVertexArrays(1, &id);
        array = id;
    }

    ~GpuVertices() => Discard();

    public bool IsLost => generation != Gpu.Generation || !Gpu.IsPresent;

    /// <summary>Defaults for the attributes that a mesh lacks: white, facing up, skinned to the first joint.</summary>
    public static void SetDefaults()
    {
        Default(VertexSlot.Normal, new(0, 1, 0, 0));
        Default(VertexSlot.Uv, default);
        Default(VertexSlot.Color, Vector4.One);
        Default(VertexSlot.Uv2, default);
        Default(VertexSlot.Tangent, new(1, 0, 0, 1));
        Default(VertexSlot.Joints, default);
        Default(VertexSlot.Weights, new(1, 0, 0, 0));
        Default(VertexSlot.LiveUv, default);

        static void Default(VertexSlot slot, Vector4 value) => Gl.VertexAttrib4fv((int)slot, (float*)&value);
    }

    /// <summary>An empty span disables the attribute.</summary>
    public void Set<T>(VertexSlot slot, ReadOnlySpan<T> items, bool isDynamic) where T : unmanaged
    {
        Gpu.BindVertices(array);
        ref var buffer = ref buffers[(int)slot];
        if (items.IsEmpty)
        {
            Gl.DisableVertexAttribArray((int)slot);
            return;
        }
        Fill(Gl.ArrayBuffer, ref buffer, items, isDynamic);
        Gl.EnableVertexAttribArray((int)slot);
        if (typeof(T) == typeof(uint))
            Gl.VertexAttribPointer((int)slot, 4, Gl.UnsignedByte, slot == VertexSlot.Color ? (byte)1 : (byte)0, 0, 0);
        else
            Gl.VertexAttribPointer((int)slot, sizeof(T) / 4, Gl.Float, 0, 0, 0);
    }

    public void SetIndices(ReadOnlySpan<int> indices, bool isDynamic)
    {
        Gpu.BindVertices(array);
        Fill(Gl.ElementArrayBuffer, ref this.indices, indices, isDynamic);
    }

    private static void Fill<T>(int target, ref int buffer, ReadOnlySpan<T> items, bool isDynamic) where T : unmanaged
    {
        if (buffer == 0)
        {
            int id;
            Gl.GenBuffers(1, &id);
            buffer = id;
        }
        Gl.BindBuffer(target, buffer);
        fixed (T* data = items)
            Gl.BufferData(target, (nint)items.Length * sizeof(T), data, isDynamic ? Gl.StreamDraw : Gl.StaticDraw);
    }

    public void Draw(int start, int count, in InstanceData instance, bool asLines = false)
    {
        Gpu.BindVertices(array);
        if (isInstanced)
        {
            isInstanced = false;
            for (var i = 0; i < 4; i++)
                Gl.DisableVertexAttribArray((int)VertexSlot.Instance + i);
        }
        fixed (InstanceData* data = &instance)
        {
            for (var i = 0; i < 4; i++)
                Gl.VertexAttrib4fv((int)VertexSlot.Instance + i, (float*)data + i * 4);
        }
        Gl.DrawElements(asLines ? Gl.Lines : Gl.Triangles, count, Gl.UnsignedInt, (void*)(start * 4L));
        Gpu.CountTriangles(count / 3);
        DrawProfiler.Count(count, 1);
    }

    /// <summary>Draws one copy for each entry of <paramref name="instances"/> from <paramref name="first"/> on.</summary>
    public void DrawInstances(int start, int count, GpuInstances instances, int first, int copies)
    {
        Gpu.BindVertices(array);
        Gl.BindBuffer(Gl.ArrayBuffer, instances.BufferId);
        for (var i = 0; i < 4; i++)
        {
            var slot = (int)VertexSlot.Instance + i;
            if (!isInstanced)
            {
                Gl.EnableVertexAttribArray(slot);
                Gl.VertexAttribDivisor(slot, 1);
            }
            Gl.VertexAttribPointer(slot, 4, Gl.Float, 0, sizeof(Vector4), instances.Offset(i, first));
        }
        isInstanced = true;
        Gl.DrawElementsInstanced(Gl.Triangles, count, Gl.UnsignedInt, (void*)(start * 4L), copies);
        Gpu.CountTriangles(count / 3 * copies);
        DrawProfiler.Count(count, copies);
    }

    public void Delete()
    {
        GC.SuppressFinalize(this);
        Discard();
    }

    private void Discard()
    {
        foreach (var buffer in buffers)
            Gpu.Discard(GpuKind.Buffer, buffer, generation);
        Gpu.Discard(GpuKind.Buffer, indices, generation);
        Gpu.Discard(GpuKind.VertexArray, array, generation);
    }
}

/// <summary>The instance data of a draw queue: all first rows, then all second rows, and so on.</summary>
internal sealed class GpuInstances
{
    /// <summary>
    /// Keeps the attributes at least 2 KB apart. Drivers fold closer ones into a single binding, but only until the buffer has been
    /// refilled a few times; and a software renderer compiles vertex fetching for either layout, in the middle of a fight.
    /// </summary>
    private const int SmallestBlock = 128;
    private const int Attributes = 4;

    private readonly GpuBuffer buffer = new(isUniform: false);
    private Vector4[] rows = new Vector4[SmallestBlock * Attributes];
    private int block = SmallestBlock;

    public bool IsLost => buffer.IsLost;
    public int BufferId => buffer.Id;

    /// <summary>Where an attribute of an instance lies in the buffer, in bytes.</summary>
    public unsafe int Offset(int attribute, int instance) => (attribute * block + instance) * sizeof(Vector4);

    public void Fill(DrawQueue queue, int from, int to)
    {
        if (to - from > block)
        {
            block = Math.Max(to - from, block * 2);
            rows = new Vector4[block * Attributes];
        }
        for (var i = from; i < to; i++)
        {
            ref var instance = ref queue[i].Instance;
            rows[i - from] = instance.Row0;
            rows[i - from + block] = instance.Row1;
            rows[i - from + block * 2] = instance.Row2;
            rows[i - from + block * 3] = instance.Lightmap;
        }
        buffer.Fill<Vector4>(rows);
    }
}

/// <summary>A buffer that is filled anew each frame: uniforms, instances, bones.</summary>
internal sealed unsafe class GpuBuffer
{
    private readonly int generation = Gpu.Generation;
    private readonly int target;

    public GpuBuffer(bool isUniform)
    {
        target = isUniform ? Gl.UniformBuffer : Gl.ArrayBuffer;
        int id;
        Gl.GenBuffers(1, &id);
        Id = id;
    }

    ~GpuBuffer() => Gpu.Discard(GpuKind.Buffer, Id, generation);

    public int Id { get; }
    public bool IsLost => generation != Gpu.Generation || !Gpu.IsPresent;

    public void Fill<T>(ReadOnlySpan<T> items) where T : unmanaged
    {
        Gl.BindBuffer(target, Id);
        fixed (T* data = items)
            Gl.BufferData(target, (nint)MemoryMarshal.AsBytes(items).Length, data, Gl.StreamDraw);
    }

    public void Bind(int block) => Gl.BindBufferBase(target, block, Id);
    public void Bind(int block, int offset, int length) => Gl.BindBufferRange(target, block, Id, offset, length);
}
