using System.Diagnostics;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>
/// Stores secrets in the desktop's keyring, through its command-line tool. Without a keyring, or when it doesn't answer in time, the
/// fallback store takes them.
/// </summary>
/// <param name="profile">Keeps the entries of each data folder apart in the one keyring; empty for the default folder.</param>
internal sealed class SystemSecrets(ISecretStore fallback, string profile) : ISecretStore
{
    private const string Tool = "secret-tool";
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(2);

    private bool isMissing = Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") == null;

    public string? Read(string name) =>
        (Run("", "lookup", "application", "vyr", "login", profile + name) is { Length: > 0 } text ? text : null) ?? fallback.Read(name);

    public void Write(string name, string text)
    {
        if (Run(text, "store", "--label=Vyr", "application", "vyr", "login", profile + name) == null)
            fallback.Write(name, text);
    }

    /// <summary>The tool's output, or null when it failed. The secret goes through a pipe: any process can read arguments.</summary>
    private string? Run(string input, params string[] arguments)
    {
        if (isMissing)
            return null;
        try
        {
            var start = new ProcessStartInfo(Tool, arguments)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            };
            using var tool = Process.Start(start)!;
            tool.StandardInput.Write(input);
            tool.StandardInput.Close();
            var output = tool.StandardOutput.ReadToEndAsync();
            if (tool.WaitForExit(Timeout))
                return tool.ExitCode == 0 ? output.Result : null;
            tool.Kill();
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or IOException)
        {
            EngineLog.Info("The desktop has no keyring: " + error.Message);
        }
        isMissing = true;
        return null;
    }
}
