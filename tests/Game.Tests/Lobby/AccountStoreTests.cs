using Vyr.Servers;

namespace Vyr.Tests;

public sealed class AccountStoreTests
{
    [Fact]
    [Logs("can't be read")]
    public void ADamagedFileIsSetAsideAndDoesNotKeepAnybodyFromPlaying()
    {
        using var quiet = new LoggedLines();
        var folder = Directory.CreateTempSubdirectory();
        var file = Path.Combine(folder.FullName, "accounts.db");
        var damaged = new byte[5000];
        new Random(1).NextBytes(damaged);
        File.WriteAllBytes(file, damaged);
        using (var store = new AccountStore(file)) Assert.NotNull(store.Create("mira", "secret1", "Dravlen", 1));
        using (var store = new AccountStore(file)) Assert.NotNull(store.FindAccount("mira"));
        Assert.Equal(damaged, File.ReadAllBytes(file + ".damaged"));
        folder.Delete(recursive: true);
    }
}
