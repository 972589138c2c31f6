using System.Text.Json;
using Vyr.App;

namespace Vyr.Ui;

/// <summary>
/// With which name and password the player came in last, by way of login. Never in the preferences, which anybody may read.
/// </summary>
public static class LoginRecordStore
{
    public static (string Account, string Password)? Read(string method)
    {
        if (TakeOld(method) is var (account, password)) Write(method, account, password);
        if (Device.Secrets.Read(method) is not { } record) return null;
        try
        {
            return JsonSerializer.Deserialize<string[]>(record) is [var name, var secret] ? (name, secret) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static void Write(string method, string account, string password) =>
        Device.Secrets.Write(method, JsonSerializer.Serialize((string[])[account, password]));

    /// <summary>Earlier versions kept it openly.</summary>
    private static (string, string)? TakeOld(string method)
    {
        if (!Preferences.Has(method)) return null;
        var parts = Preferences.GetText(method).Split(',');
        Preferences.Delete(method);
        Preferences.Save();
        return parts.Length > 1 ? (parts[0], parts[1]) : null;
    }
}
