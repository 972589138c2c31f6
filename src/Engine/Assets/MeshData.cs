using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The vertices and triangles of a mesh, as files and code give them. Triangles run clockwise seen from their visible side.
/// </summary>
/// <remarks>
/// Colour: red, green and blue tint the surface, alpha holds the baked corner shadow (1 = open, 0 = dark).
/// On meshes without a texture, Uv says what the surface is: x its shine, y its mark: 0 none, up to 1 camp trim, 2 glows.
/// </remarks>
public sealed class MeshData
{
    public Vector3[] Positions = [];
    public Vector3[] Normals = [];
    public Vector2[] Uv = [];
    public Vector2[] Uv2 = [];
    public Vector4[] Tangents = [];
    public uint[] Colors = [];

    /// <summary>Four joints a vertex, as indices into the part's joint list; weights add up to 1.</summary>
    public uint[] Joints = [];
    public Vector4[] Weights = [];

    public int[] Triangles = [];

    /// <summary>Where each material's triangles begin in <see cref="Triangles"/>; one material when empty.</summary>
    public int[] Sections = [];

    /// <summary>
    /// The same with fewer triangles, for distance and shadows. It has the same joints and sections, and may have a coarser one itself.
    /// </summary>
    public MeshData? NextLod;

    /// <summary>How far a coarse mesh's surface may lie from the real one.</summary>
    public float LodError;

    public void Write(BinaryWriter to)
    {
        WriteArray(to, Positions);
        WriteArray(to, Normals);
        WriteArray(to, Uv);
        WriteArray(to, Uv2);
        WriteArray(to, Tangents);
        WriteArray(to, Colors);
        WriteArray(to, Joints);
        WriteArray(to, Weights);
        WriteArray(to, Triangles);
        WriteArray(to, Sections);
        to.Write(LodError);
        to.Write(NextLod != null);
        NextLod?.Write(to);
    }

    public static MeshData Read(BinaryReader from)
    {
        var mesh = new MeshData
        {
            Positions = ReadArray<Vector3>(from),
            Normals = ReadArray<Vector3>(from),
            Uv = ReadArray<Vector2>(from),
            Uv2 = ReadArray<Vector2>(from),
            Tangents = ReadArray<Vector4>(from),
            Colors = ReadArray<uint>(from),
            Joints = ReadArray<uint>(from),
            Weights = ReadArray<Vector4>(from),
            Triangles = ReadArray<int>(from),
            Sections = ReadArray<int>(from),
            LodError = from.ReadSingle(),
            NextLod = from.ReadBoolean() ? Read(from) : null,
        };
        foreach (var index in mesh.Triangles)
        {
            if ((uint)index >= mesh.Positions.Length)
                throw new InvalidDataException($"a triangle names vertex {index} of {mesh.Positions.Length}");
        }
        return mesh;
    }

    internal static void WriteArray<T>(BinaryWriter to, T[] items) where T : unmanaged
    {
        to.Write(items.Length);
        to.Write(MemoryMarshal.AsBytes(items.AsSpan()));
    }

    internal static T[] ReadArray<T>(BinaryReader from) where T : unmanaged
    {
        var items = new T[ReadCount(from, Marshal.SizeOf<T>())];
        from.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }

    /// <summary>A damaged file may ask for more than the machine has.</summary>
    internal static int ReadCount(BinaryReader from, int size)
    {
        var count = from.ReadInt32();
        var left = from.BaseStream.Length - from.BaseStream.Position;
        if (count < 0 || (long)count * size > left)
            throw new InvalidDataException($"a list of {count} does not fit into the {left} bytes that are left");
        return count;
    }
}
