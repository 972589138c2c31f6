using System.Diagnostics;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>
/// The desktop's own keeper of secrets, by way of its command-line tool. Where there is none, or it doesn't answer at once, a file of ours
/// does it.
/// </summary>
internal sealed class SystemSecrets(ISecretStore otherwise) : ISecretStore
{
    private const string Tool = "secret-tool";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    private bool isMissing = Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") == null;

    public string? Read(string name) =>
        (Run("", "lookup", "application", "vyr", "login", name) is { Length: > 0 } text ? text : null) ?? otherwise.Read(name);

    public void Write(string name, string text)
    {
        if (Run(text, "store", "--label=Vyr", "application", "vyr", "login", name) == null) otherwise.Write(name, text);
    }

    /// <summary>What it says, or null when it failed. The secret goes through a pipe: arguments can be read by everybody.</summary>
    private string? Run(string input, params string[] arguments)
    {
        if (isMissing) return null;
        try
        {
            using var tool = Process.Start(new ProcessStartInfo(Tool, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true })!;
            tool.StandardInput.Write(input);
            tool.StandardInput.Close();
            var output = tool.StandardOutput.ReadToEndAsync();
            if (tool.WaitForExit(Patience)) return tool.ExitCode == 0 ? output.Result : null;
            tool.Kill();
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or IOException)
        {
            EngineLog.Info("The desktop keeps no secrets: " + error.Message);
        }
        isMissing = true;
        return null;
    }
}
