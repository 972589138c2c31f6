using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A mesh's vertex and index data on the CPU. Front faces wind clockwise.</summary>
/// <remarks>Vertex colour: RGB is the albedo, alpha the baked ambient occlusion (1 is unoccluded). Untextured meshes keep material values
/// in Uv: x is the gloss, y is 0 for plain, up to 1 for team colour, 2 for emissive.</remarks>
public sealed class MeshData
{
    public Vector3[] Positions = [];
    public Vector3[] Normals = [];
    public Vector2[] Uv = [];
    public Vector2[] Uv2 = [];
    public Vector4[] Tangents = [];
    public uint[] Colors = [];

    /// <summary>Four joints per vertex, a byte each, as indices into the part's joint list. Weights sum to 1.</summary>
    public uint[] Joints = [];
    public Vector4[] Weights = [];

    public int[] Triangles = [];

    /// <summary>The first index of each submesh in <see cref="Triangles"/>; empty for a single one.</summary>
    public int[] Sections = [];

    /// <summary>The next lower LOD, with the same joints and sections.</summary>
    public MeshData? NextLod;

    /// <summary>How far this LOD's surface may deviate from the full mesh, in model units.</summary>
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

    /// <summary>Validates a count before it is allocated: a corrupt file could ask for gigabytes.</summary>
    internal static int ReadCount(BinaryReader from, int size)
    {
        var count = from.ReadInt32();
        var left = from.BaseStream.Length - from.BaseStream.Position;
        if (count < 0 || (long)count * size > left)
            throw new InvalidDataException($"a list of {count} does not fit into the {left} bytes that are left");
        return count;
    }
}
