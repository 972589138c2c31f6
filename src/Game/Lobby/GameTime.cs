using System.Globalization;

namespace Vyr.Lobby;

/// <summary>
/// The client's milliseconds, and the server's time in seconds since 1970. Each heartbeat sets the latter, and between two of them it runs
/// on the engine's clock, which neither pauses nor follows the device's. Seconds keep to 32 bits, as the scripts' numbers do; they turn
/// negative in 2038, and read without their sign they last until 2106.
/// </summary>
public static class GameTime
{
    private const int DaySeconds = 86400, HourSeconds = 3600;

    private static readonly DateTime _start = DateTime.Now;
    private static int serverTime, zoneTime, serverTimeOffset;
    private static double engineTime;

    public static int Tick => unchecked((int)(long)(DateTime.Now - _start).TotalMilliseconds);

    public static int ServerTime => serverTime + (int)Math.Ceiling(Clock.PreciseRealTime - engineTime);

    /// <summary>Seconds by which the server's wall clock is ahead of UTC.</summary>
    public static int ServerZoneTime => zoneTime;

    public static int ServerTimeOffset => serverTimeOffset;

    /// <summary>The Unix origin on the server's wall clock.</summary>
    private static DateTime ZoneBase => new DateTime(1970, 1, 1).AddSeconds(zoneTime);

    public static void SetServerStartTime(int starTime, int timeOffset)
    {
        serverTime = starTime;
        serverTimeOffset = timeOffset;
        engineTime = Clock.PreciseRealTime;
    }

    /// <summary>The text is the server's wall clock at that moment, as in 20261231235959.</summary>
    public static void SetServerStartTime(string server_time, int start_time)
    {
        if (server_time.Length != 14)
            return;
        var wall = DateTime.ParseExact(server_time, "yyyyMMddHHmmss", CultureInfo.InvariantCulture);
        zoneTime = (int)(wall - new DateTime(1970, 1, 1).AddSeconds(start_time)).TotalSeconds;
        serverTime = start_time;
        engineTime = Clock.PreciseRealTime;
    }

    public static int GetGmt8Time(int serverTime) => serverTime + 8 * HourSeconds;

    /// <summary>Unix seconds. A text without a time zone is read as local time; one that is no date throws.</summary>
    public static int ConvertDateTime(string text)
    {
        var utc = DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal);
        return Keep32Bits((utc - DateTime.UnixEpoch).TotalSeconds);
    }

    /// <summary>A time that doesn't exist locally (a daylight-saving gap) gives the current time.</summary>
    public static DateTime ConvertLocalTime(DateTime dateTime)
    {
        var result = DateTime.UtcNow;
        try
        {
            result = TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(dateTime, DateTimeKind.Unspecified), TimeZoneInfo.Local);
        }
        catch (TimeZoneNotFoundException)
        {
            Console.WriteLine("没有发现本地时区的定义");
        }
        catch (ArgumentException)
        {
            Console.WriteLine("无效的时区转换");
        }
        return result.ToLocalTime();
    }

    public static int GetTodayTime(int hour) => GetSeconds(DateTime.Now.Date.AddHours(hour));
    public static int GetNextDayTime(int hour) => GetTodayTime(hour) + DaySeconds;
    public static int GetYestodayTime(int hour) => GetTodayTime(hour) - DaySeconds;

    /// <summary>The time until the server's wall clock next shows that hour.</summary>
    public static TimeSpan GetTimeSpanToHour(int hour)
    {
        var now = ZoneBase.AddSeconds((uint)ServerTime);
        var target = now.Date.AddHours(hour);
        return (target < now ? target.AddDays(1) : target) - now;
    }

    public static DateTime GetServerTime(int seconds) => DateTime.SpecifyKind(ZoneBase.AddSeconds((uint)seconds), DateTimeKind.Utc).ToLocalTime();

    public static int GetSeconds(DateTime wall) => Keep32Bits((wall - ZoneBase).TotalSeconds);

    public static int GetWeek() => (int)GetServerTime(ServerTime).DayOfWeek;

    public static TimeSpan GetTimeSpan(int seconds) => TimeSpan.FromSeconds(seconds - ServerTime);

    private static int Keep32Bits(double seconds) => unchecked((int)(long)seconds);
}
