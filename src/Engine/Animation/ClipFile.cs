namespace Engine;

/// <summary>The binary clip format: key times as 16-bit fractions of the length, rotations in six bytes.</summary>
public static class ClipFile
{
    private const float Steps = ushort.MaxValue, Half = 0.70710678f;

    public static byte[] Pack(AnimationClip clip) => Bytes(to => Write(clip, to));

    public static byte[] Pack(IReadOnlyList<AnimationClip> clips) => Bytes(to =>
    {
        to.Write(clips.Count);
        foreach (var clip in clips)
            Write(clip, to);
    });

    public static AnimationClip ReadClip(string name, byte[] bytes) => Read(new(new MemoryStream(bytes)), name);

    public static AnimationSet ReadSet(string name, byte[] bytes)
    {
        var from = new BinaryReader(new MemoryStream(bytes));
        List<AnimationClip> clips = [];
        for (var left = from.ReadInt32(); left > 0; left--)
            clips.Add(Read(from));
        return new(name, clips);
    }

    private static byte[] Bytes(Action<BinaryWriter> write)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        write(writer);
        writer.Flush();
        return bytes.ToArray();
    }

    private static void Write(AnimationClip clip, BinaryWriter to)
    {
        to.Write(clip.Name);
        to.Write(clip.Length);
        to.Write(clip.Loops);
        to.Write((ushort)clip.Tracks.Length);
        foreach (var track in clip.Tracks)
        {
            to.Write(track.Node);
            WriteKeys(track.Positions, WriteVector);
            WriteKeys(track.Rotations, WriteRotation);
            WriteKeys(track.Scales, WriteVector);
        }
        to.Write((ushort)clip.Events.Length);
        foreach (var e in clip.Events)
        {
            to.Write(e.Time);
            to.Write(e.Method);
            to.Write(e.Argument ?? "");
        }
        to.Write((ushort)(clip.Yaw?.Keys.Count ?? 0));
        foreach (var key in clip.Yaw?.Keys ?? [])
        {
            to.Write(key.Time);
            to.Write(key.Value);
            to.Write(key.In);
            to.Write(key.Out);
        }

        void WriteKeys<T>(KeyTrack<T> keys, Action<T, BinaryWriter> write) where T : struct
        {
            to.Write((ushort)(keys.IsEmpty ? 0 : keys.Values.Length));
            for (var i = 0; !keys.IsEmpty && i < keys.Values.Length; i++)
            {
                to.Write((ushort)MathF.Round(Math.Clamp(keys.Times[i] / Math.Max(clip.Length, 1e-6f), 0, 1) * Steps));
                write(keys.Values[i], to);
            }
        }
    }

    private static AnimationClip Read(BinaryReader from, string? name = null)
    {
        var own = from.ReadString();
        var length = from.ReadSingle();
        var loops = from.ReadBoolean();
        var tracks = new NodeTrack[from.ReadUInt16()];
        for (var i = 0; i < tracks.Length; i++)
        {
            tracks[i] = new(from.ReadString())
            {
                Positions = ReadKeys(ReadVector),
                Rotations = ReadKeys(ReadRotation),
                Scales = ReadKeys(ReadVector),
            };
        }
        var events = new ClipEvent[from.ReadUInt16()];
        for (var i = 0; i < events.Length; i++)
            events[i] = new(from.ReadSingle(), from.ReadString(), from.ReadString() is { Length: > 0 } argument ? argument : null);
        var yaw = new CurveKey[from.ReadUInt16()];
        for (var i = 0; i < yaw.Length; i++)
            yaw[i] = new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
        return new(own == "" ? name ?? "" : own, length, loops, tracks, events, yaw.Length > 0 ? new(yaw) : null);

        KeyTrack<T> ReadKeys<T>(Func<BinaryReader, T> read) where T : struct
        {
            var count = from.ReadUInt16();
            if (count == 0)
                return default;
            var times = new float[count];
            var values = new T[count];
            for (var i = 0; i < count; i++)
            {
                times[i] = from.ReadUInt16() / Steps * length;
                values[i] = read(from);
            }
            return new(times, values);
        }
    }

    private static void WriteVector(Vector3 v, BinaryWriter to)
    {
        to.Write(v.X);
        to.Write(v.Y);
        to.Write(v.Z);
    }

    private static Vector3 ReadVector(BinaryReader from) => new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle());

    // Smallest-three encoding: two bits for the index of the dropped component, fifteen for each of the others.
    private static void WriteRotation(Quaternion q, BinaryWriter to)
    {
        q = Quaternion.Normalize(q);
        var largest = 0;
        for (var i = 1; i < 4; i++)
        {
            if (Math.Abs(q[i]) > Math.Abs(q[largest]))
                largest = i;
        }
        if (q[largest] < 0)
            q = -q;
        var bits = (ulong)largest;
        for (var i = 0; i < 4; i++)
        {
            if (i != largest)
                bits = bits << 15 | (ulong)MathF.Round((Math.Clamp(q[i] / Half, -1, 1) + 1) * 16383);
        }
        to.Write((ushort)bits);
        to.Write((ushort)(bits >> 16));
        to.Write((ushort)(bits >> 32));
    }

    private static Quaternion ReadRotation(BinaryReader from)
    {
        var bits = from.ReadUInt16() | (ulong)from.ReadUInt16() << 16 | (ulong)from.ReadUInt16() << 32;
        var largest = (int)(bits >> 45);
        var q = default(Quaternion);
        var rest = 1f;
        for (var i = 3; i >= 0; i--)
        {
            if (i == largest)
                continue;
            q[i] = ((bits & 0x7FFF) / 16383f - 1) * Half;
            rest -= q[i] * q[i];
            bits >>= 15;
        }
        q[largest] = MathF.Sqrt(Math.Max(rest, 0));
        return Quaternion.Normalize(q);
    }
}
