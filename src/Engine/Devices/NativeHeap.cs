using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The C library gives memory back to the system as soon as the end of its heap is free. A software renderer asks for megabytes in each
/// draw call, so that half of a frame can go into fetching the same pages again and again: whether it does depends on chance.
/// </summary>
internal static class NativeHeap
{
    private const int TrimThreshold = -1, TopPad = -2, MmapThreshold = -3;

    public static void KeepMemory()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(TrimThreshold, 512 << 20);
            SetOption(TopPad, 64 << 20);
            SetOption(MmapThreshold, 32 << 20);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Only glibc has these options.
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
