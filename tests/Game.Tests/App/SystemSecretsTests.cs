using System.Runtime.Versioning;
using Vyr.Desktop;

namespace Vyr.Tests;

[UnsupportedOSPlatform("windows")]
public sealed class SystemSecretsTests : IDisposable
{
    /// <summary>Called as the desktop's own tool is, with the name last. It refuses while a file "locked" lies beside it.</summary>
    private const string Keyring = """
        #!/bin/sh
        cd "$(dirname "$0")" && [ ! -e locked ] || exit 1
        for name; do :; done
        case $1 in store) cat >"$name" ;; *) cat "$name" ;; esac
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("vyr-secrets").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>As after a start of the program.</summary>
    private SystemSecrets Open(bool isLocked)
    {
        var tool = Path.Combine(folder, "keyring");
        File.WriteAllText(tool, Keyring);
        File.SetUnixFileMode(tool, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        File.Delete(Path.Combine(folder, "locked"));
        if (isLocked)
            File.WriteAllText(Path.Combine(folder, "locked"), "");
        return new(new SecretFile(() => folder), "") { Tool = tool };
    }

    /// <summary>A bare name would be looked for in the current folder first, and whatever lies there would get the password.</summary>
    [Fact]
    public void TheKeyringsToolIsTheSystems() =>
        Assert.True(new SystemSecrets(new SecretFile(() => folder), "").Tool is "" or ['/', ..]);

    [Fact]
    public void ALockedKeyringNeverBringsBackAnOlderAccount()
    {
        Open(isLocked: true).Write("Guest", "first");
        Assert.Equal("first", Open(isLocked: true).Read("Guest"));
        Assert.Equal("first", Open(isLocked: false).Read("Guest"));

        Open(isLocked: false).Write("Guest", "second");
        Assert.Null(Open(isLocked: true).Read("Guest"));

        Open(isLocked: true).Write("Guest", "third");
        Assert.Equal("third", Open(isLocked: false).Read("Guest"));
        Assert.Null(Open(isLocked: true).Read("Guest"));
    }
}
