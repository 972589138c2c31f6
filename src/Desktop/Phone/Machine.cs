using System.Globalization;
using Vyr.App;

namespace Vyr.Desktop;

/// <summary>Facts about this machine, in the words of a phone.</summary>
internal static class Machine
{
    private const string IdKey = "PhoneInstallationId";

    public static DeviceHardware Hardware => new(
        GraphicsMemory: ReadNumber("/sys/class/drm/card0/device/mem_info_vram_total") is { } bytes ? (int)(bytes >> 20) : GameWindow.HasGraphicsCard ? 2048 : 0,
        IsMultiThreaded: false,
        ShaderLevel: 45,
        ProcessorFrequency: (int)((ReadNumber("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") ?? MegahertzOfProcessor() * 1000) / 1000),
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

    private static long MegahertzOfProcessor()
    {
        const string file = "/proc/cpuinfo";
        var line =
            File.Exists(file) ? File.ReadLines(file).FirstOrDefault(line => line.StartsWith("cpu MHz", StringComparison.Ordinal)) : null;
        return line != null && double.TryParse(line[(line.IndexOf(':') + 1)..], CultureInfo.InvariantCulture, out var megahertz) ? (long)megahertz : 2000;
    }
}
