using System.Diagnostics;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>
/// Stores secrets in the desktop's keyring, through its command-line tool. While the keyring is missing, locked or silent, a file takes them.
/// So what the file holds is always the newer, and it moves over as soon as the keyring answers.
/// </summary>
/// <param name="profile">Keeps the entries of each data folder apart in the one keyring; empty for the default folder.</param>
internal sealed class SystemSecrets(SecretFile file, string profile) : ISecretStore
{
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(2);

    private bool isMissing = Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") == null;

    /// <summary>Set by tests, together with the keyring that it stands for.</summary>
    public string Tool
    {
        get;
        init => (field, isMissing) = (value, false);
    } = FindProgram("secret-tool");

    public string? Read(string name)
    {
        if (file.Read(name) is not { } newer)
            return Run("", "lookup", "application", "vyr", "login", profile + name) is { Length: > 0 } text ? text : null;
        if (TryStore(name, newer))
            file.Forget(name);
        return newer;
    }

    public void Write(string name, string text)
    {
        if (TryStore(name, text))
            file.Forget(name);
        else
            file.Write(name, text);
    }

    /// <summary>Empty without it. The system would look in the current folder first, where anybody may have put another program.</summary>
    private static string FindProgram(string name) => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Where(Path.IsPathFullyQualified).Select(folder => Path.Combine(folder, name)).FirstOrDefault(File.Exists, "");

    private bool TryStore(string name, string text) =>
        Run(text, "store", "--label=Vyr", "application", "vyr", "login", profile + name) != null;

    /// <summary>The tool's output, or null when it failed. The secret goes through a pipe: any process can read arguments.</summary>
    private string? Run(string input, params string[] arguments)
    {
        if (isMissing || Tool == "")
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
