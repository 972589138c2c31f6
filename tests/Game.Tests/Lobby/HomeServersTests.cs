using System.Net;
using System.Net.Sockets;
using Vyr.Desktop;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>Who finds the servers of this machine, and whom they answer.</summary>
public sealed class HomeServersTests : IDisposable
{
    private static readonly ServerAddress Address = new(4001, 4002, "token");

    private readonly string folder = Directory.CreateTempSubdirectory("vyr-home").FullName;
    private readonly string? home = Environment.GetEnvironmentVariable("XDG_DATA_HOME");

    public HomeServersTests() => Environment.SetEnvironmentVariable("XDG_DATA_HOME", folder);

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", home);
        Directory.Delete(folder, true);
    }

    [Fact]
    public void AllGamesOfAUserFindTheServersOfTheFirstWhileTheyLive()
    {
        using ServerFile first = new(folder), second = new(folder);
        Assert.True(first.TryTake());
        Assert.False(second.TryTake());
        Assert.Null(second.Read());

        first.Write(Address);
        Assert.Equal(Address, second.Read());

        first.Dispose();
        Assert.Null(second.Read());
        Assert.True(second.TryTake());
    }

    [Fact]
    public void ADataFolderHasOneGameAtATime()
    {
        using (var first = DataFolder.Open(folder + "/new"))
        {
            Assert.NotNull(first);
            Assert.Null(DataFolder.Open(folder + "/new"));
        }
        using var next = DataFolder.Open(folder + "/new");
        Assert.NotNull(next);
    }

    [Fact]
    public void WhoeverNamesHisOwnDataFolderIsNoSecondPlayer()
    {
        var own = Directory.CreateDirectory(folder + "/Vyr").FullName;
        Directory.CreateSymbolicLink(folder + "/link", folder);
        Directory.CreateSymbolicLink(folder + "/other", folder + "/link/Vyr");
        Assert.All([own, own + "/", folder + "/link/Vyr", folder + "/other"], data => Assert.False(Options.Parse(["--data", data]).IsSecondPlayer));
        Assert.True(Options.Parse(["--data", folder + "/second"]).IsSecondPlayer);
    }

    [Fact]
    public void TheAddressOfAGameThatWasKilledIsNeverCalled()
    {
        using ServerFile killed = new(folder), next = new(folder);
        killed.Write(Address);
        Assert.Null(next.Read());
        Assert.True(next.TryTake());
        Assert.Null(killed.Read());
    }

    /// <summary>Such as those that another program keeps to itself. Calling nobody would pass for a fault of the network.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void AccountsThatCannotBeOpenedAreNamedAsTheCause(bool areShared)
    {
        var options = Options.Parse(areShared ? [] : ["--own-servers"]);
        Directory.CreateDirectory(Path.Combine(options.Accounts, "accounts.db"));
        using var servers = new HomeServers(options);
        Assert.Contains("accounts.db", Assert.ThrowsAny<Exception>(() => servers.WaitForAnswer()).Message);
    }

    [Fact]
    public void AGameThatHangsIsWaitedForUntilItEnds()
    {
        using var port = new TcpListener(IPAddress.Loopback, 0);
        port.Start();
        var options = Options.Parse(["--pack", Path.Combine(SourceTree.Root, "out", "pack")]);
        using var hanging = new ServerFile(options.Accounts);
        hanging.TryTake();
        hanging.Write(Address with { Port = ((IPEndPoint)port.LocalEndpoint).Port });
        using var servers = new HomeServers(options);
        Assert.False(servers.WaitForAnswer());
        Assert.Null(servers.Own);
        hanging.Dispose();
        Assert.True(SpinWait.SpinUntil(servers.WaitForAnswer, 30_000));
        Assert.NotNull(servers.Own);
    }

    /// <summary>It refuses calls while it still holds the lock.</summary>
    [Fact]
    public void AGameThatIsClosingIsReplacedWithoutANotice()
    {
        var options = Options.Parse(["--pack", Path.Combine(SourceTree.Root, "out", "pack")]);
        using var closing = new ServerFile(options.Accounts);
        closing.TryTake();
        closing.Write(Address);
        using var servers = new HomeServers(options);
        using var end = new Timer(_ => closing.Dispose(), null, 500, Timeout.Infinite);
        Assert.True(servers.WaitForAnswer());
        Assert.NotNull(servers.Own);
    }

    /// <summary>The disk may also have been full when they started.</summary>
    [Fact]
    public void AnAddressThatIsGoneIsWrittenAgain()
    {
        var options = Options.Parse([]);
        var address = Path.Combine(options.Accounts, "servers.json");
        using var servers = new HomeServers(options);
        for (var time = 0; time < 2; time++)
        {
            Assert.True(SpinWait.SpinUntil(() => File.Exists(address), 10_000));
            File.Delete(address);
        }
    }

    [Fact]
    public void OtherUsersCanNeitherReadTheAddressNorHoldTheLock()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var file = new ServerFile(folder);
        file.TryTake();
        file.Write(Address);
        var files = Directory.GetFiles(folder);
        Assert.Equal(2, files.Length);
        foreach (var path in files)
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));
    }

    [Theory]
    [InlineData("http://vyr.localhost/?api=GetVersions", "http://127.0.0.1:4001/token/?api=GetVersions")]
    [InlineData("ws://vyr.localhost:80/rpc", "ws://127.0.0.1:4001/token/rpc")]
    [InlineData("udp://vyr.localhost:4002", "udp://token@127.0.0.1:4002/")]
    [InlineData("http://harbour.example/?api=GetVersions", "http://harbour.example/?api=GetVersions")]
    public void OnlyTheirNameLeadsToTheServersOfThisMachine(string called, string place) =>
        Assert.Equal(place, Address.Locate(new(called)).ToString());

    [Fact]
    public async Task NobodyIsAnsweredWithoutTheToken()
    {
        File.WriteAllText(folder + "/release.json", "{}");
        using var servers = LocalServers.Start(new() { PackFolder = folder, Log = _ => { } });
        var port = servers.Address.Port;
        using var client = new HttpClient();
        foreach (var token in (string[])["", "wrong/", servers.Address.Token[1..] + "/"])
        {
            var file = await client.GetAsync($"http://127.0.0.1:{port}/{token}release.json");
            var login = await client.PostAsync($"http://127.0.0.1:{port}/{token}?api=CheckGuestUser", new StringContent("{}"));
            Assert.Equal(HttpStatusCode.NotFound, file.StatusCode);
            Assert.Equal(HttpStatusCode.NotFound, login.StatusCode);
        }
        var known = await client.GetAsync(servers.Address.Locate(new(ServerAddress.Url + "release.json")));
        Assert.Equal(HttpStatusCode.OK, known.StatusCode);
    }

    [Fact]
    public void ARoomOnlyConnectsGamesThatCallItByItsName()
    {
        using var servers = LocalServers.Start(new() { PackFolder = folder, OpensPorts = false, Log = _ => { } });
        AddressBook.Find = servers.Address.Locate;
        try
        {
            Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_NO_FREE_INCOMING_CONNECTIONS, Call("127.0.0.1"));
            Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_REQUEST_ACCEPTED, Call(ServerAddress.Host));
        }
        finally
        {
            AddressBook.Find = static address => address;
        }

        RakNetManager.DefaultMessageIDTypes Call(string host)
        {
            var line = new UdpRoomTransport();
            Assert.True(line.Connect(host, servers.Address.RoomPort));
            Assert.True(SpinWait.SpinUntil(line.Receive, 10_000));
            var answer = line.GetPacketIdentifier();
            line.ShutDown(0);
            return answer;
        }
    }
}
