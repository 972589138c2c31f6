using System.Text.Json;
using Vyr.App;

namespace Vyr.Ui;

/// <summary>
/// The last account name and password of each login method. They are kept in the device's secret store: the preferences are plain text.
/// </summary>
public static class LoginRecordStore
{
    public static (string Account, string Password)? Read(string method)
    {
        if (TakeOld(method) is var (account, password))
            Write(method, account, password);
        if (Device.Secrets.Read(method) is not { } record)
            return null;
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

    /// <summary>Migrates a record that an earlier version kept in the preferences.</summary>
    private static (string, string)? TakeOld(string method)
    {
        if (!Preferences.Has(method))
            return null;
        var parts = Preferences.GetText(method).Split(',');
        Preferences.Delete(method);
        Preferences.Save();
        return parts.Length > 1 ? (parts[0], parts[1]) : null;
    }
}
