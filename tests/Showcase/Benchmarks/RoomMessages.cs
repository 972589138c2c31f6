using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>
/// A movement notice, the commonest message of a battle, written and read again: bare, in its frame, and as the packet's text.
/// </summary>
public sealed class RoomMessages : IBenchmark
{
    private const int Messages = 1_000_000, Rounds = 15;

    private readonly OutMove sent = new() { angle = 90, indexId = 7, locX = 1.5f, locY = -2, playerId = 1001, timeStamp = 48200 };
    private readonly OutMove received = new();
    private readonly MessageWriter writer = new();
    private readonly FrameCodec codec = new();

    public IEnumerable<string> Run() => [Measure("body", Body), Measure("with frame", Frame), Measure("with frame and Base64", Packet)];

    /// <summary>The best round counts: the others were disturbed.</summary>
    private static string Measure(string name, Action roundTrip)
    {
        var nanoseconds = double.MaxValue;
        var bytes = long.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Messages; i++)
                roundTrip();
            nanoseconds = Math.Min(nanoseconds, Stopwatch.GetElapsedTime(start).TotalNanoseconds / Messages);
            bytes = Math.Min(bytes, (GC.GetAllocatedBytesForCurrentThread() - allocated) / Messages);
        }
        return $"{name,-24} {nanoseconds,8:0.0} ns {bytes,8} bytes";
    }

    private void Body()
    {
        writer.Clear();
        sent.Encode(writer);
        var body = new MessageReader(writer.Bytes);
        received.Decode(ref body);
    }

    private void Frame()
    {
        var body = new MessageReader(codec.Frame(sent)[FrameCodec.HeaderBytes..]);
        received.Decode(ref body);
    }

    private void Packet()
    {
        if (codec.TryOpen(codec.Packet(sent), out _, out _, out var body))
            received.Decode(ref body);
    }
}
