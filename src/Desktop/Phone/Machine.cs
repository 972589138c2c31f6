using System.Globalization;
using Vyr.App;

namespace Vyr.Desktop;

/// <summary>This machine's hardware and identity, as the client expects them from a phone.</summary>
internal static class Machine
{
    private const string IdKey = "PhoneInstallationId";

    // For systems that don't report them.
    private const int AssumedGraphicsMegabytes = 2048, AssumedMegahertz = 2000;

    public static DeviceHardware Hardware => new(
        GraphicsMemory: GraphicsMegabytes(),
        IsMultiThreaded: false,
        ShaderLevel: 45,
        ProcessorFrequency: ProcessorMegahertz(),
        ProcessorCount: Environment.ProcessorCount,
        SystemMemory: (int)Math.Min(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, int.MaxValue));

    /// <summary>Stays the same as long as the data folder does.</summary>
    public static string InstallationId
    {
        get
        {
            if (!Preferences.Has(IdKey))
            {
                Preferences.Set(IdKey, Guid.NewGuid().ToString("N"));
                Preferences.Save();
            }
            return Preferences.GetText(IdKey);
        }
        set => Preferences.Set(IdKey, value);
    }

    private static int GraphicsMegabytes()
    {
        if (ReadNumber("/sys/class/drm/card0/device/mem_info_vram_total") is { } bytes)
            return (int)(bytes >> 20);
        return GameWindow.HasGraphicsCard ? AssumedGraphicsMegabytes : 0;
    }

    private static long? ReadNumber(string file)
    {
        try
        {
            return File.Exists(file) && long.TryParse(File.ReadAllText(file), CultureInfo.InvariantCulture, out var number) ? number : null;
        }
        catch (IOException)
        {
            return null;
        }
    }

    private static int ProcessorMegahertz()
    {
        if (ReadNumber("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") is { } kilohertz)
            return (int)(kilohertz / 1000);
        const string file = "/proc/cpuinfo";
        var line =
            File.Exists(file) ? File.ReadLines(file).FirstOrDefault(line => line.StartsWith("cpu MHz", StringComparison.Ordinal)) : null;
        return double.TryParse(line?.Split(':')[^1], CultureInfo.InvariantCulture, out var megahertz) ? (int)megahertz : AssumedMegahertz;
    }
}
