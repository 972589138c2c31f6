namespace Engine;

/// <summary>Tells a file that is damaged from one that can't be read right now.</summary>
public static class FileErrors
{
    /// <summary>On Linux, macOS and Windows.</summary>
    private static readonly int[] InUse = [11, 35, unchecked((int)0x80070020)];

    /// <summary>Another program holds the file for itself.</summary>
    public static bool IsInUse(Exception error) => error is AggregateException several
        ? several.Flatten().InnerExceptions.Any(IsInUse)
        : error is IOException && InUse.Contains(error.HResult);
}
