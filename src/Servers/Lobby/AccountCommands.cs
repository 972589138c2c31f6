using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>What the client asks over HTTP before it is in the lobby: who the player is, and where to go.</summary>
internal sealed class AccountCommands(LobbyServer lobby)
{
    /// <summary>Kinds of account; the client remembers how it logged in last by these names.</summary>
    public const string Own = "Dravlen", Guest = "Guest", Platform = "FaceBook", Sdk = "Sdk";

    private const int LongestGuestName = 48, LongestPassword = 64;

    private readonly GuessBrake guesses = new();

    public void Add(AccountServer server)
    {
        server.On(Opcode.MSG_SIGN_UP, arguments => RunWithPassword(arguments, SignUp));
        server.On(Opcode.MSG_CHECK_USER, arguments => RunWithPassword(arguments, SignIn));
        server.On(Opcode.MSG_TOURIST_IN, arguments => RunWithPassword(arguments, SignInGuest));
        server.On(Opcode.MSG_PLATFORM_IN, arguments => Run(arguments, SignInPlatform));
        server.On(Opcode.MSG_CHECK_SDK_USER, arguments => Run(arguments, SignInSdk));
        server.On(Opcode.MSG_GET_ISBINDING, arguments => Run(arguments, IsBound));
        server.On(Opcode.MSG_BINDING, arguments => RunWithPassword(arguments, Bind));
        server.On(Opcode.MSG_UN_BINDING, arguments => Run(arguments, Unbind));
        server.On(Opcode.MSG_GET_SERVER_LIST, arguments => Run(arguments, ListServers));
        server.On(Opcode.MSG_GET_HASPLAYER_SERVER_LIST, arguments => Run(arguments, ListServersWithPlayer));
        server.On(Opcode.MSG_GET_ANNOUNCEMENT, _ => Data(Announcement()));
        // The one room server is local, so there are no regions for the client to ping.
        server.On(Opcode.MSG_GET_FIGHT_AREA_LIST, _ => Data(new JObject { ["area_list"] = new JArray() }));
    }

    private JObject Run(JArray arguments, Func<AccountStore, Arguments, JObject> act) =>
        Answer(() => lobby.WithAccounts(store => act(store, new(arguments))));

    /// <summary>
    /// For requests that begin with a name and a password. Its hash takes as long as many other requests, so nobody waits for it.
    /// </summary>
    private JObject RunWithPassword(JArray values, Func<AccountStore, Arguments, Password?, JObject> act) => Answer(() =>
    {
        var arguments = new Arguments(values);
        var (name, text) = (arguments.Text(0), arguments.Text(1));
        var known = lobby.WithAccounts(store => KnownPassword(store, name));
        var password = text == "" ? null : Password.Of(text, known);
        return lobby.WithAccounts(store => act(store, arguments, password));
    });

    private static JObject Answer(Func<JObject> act)
    {
        try
        {
            return act();
        }
        catch (Refusal refusal)
        {
            return new() { ["err_code"] = (int)refusal.Code };
        }
    }

    private Password? KnownPassword(AccountStore store, string name)
    {
        var isHeld = store.FindAccount(name) is { } account && guesses.Holds(account.Id, lobby.Options.Uptime());
        return isHeld ? throw new Refusal(ErrorCode.TooManyGuesses) : store.PasswordOf(name);
    }

    private static JObject Data(JToken data) => new() { ["data"] = data };

    private JObject Announcement() => lobby.Tables.NoticeUrl is { Length: > 0 } url ? new() { ["notice_url"] = url } : [];

    private static JObject Status(bool isBound) => new() { ["status"] = isBound ? 1 : 0 };

    private static JObject Server(E_ServerStatus status) => new()
    {
        ["id"] = LobbyServer.ServerId,
        ["name"] = "Home Harbour",
        ["host"] = ServerAddress.Host,
        ["port"] = 80,
        ["status"] = (int)status,
    };

    private static JObject ListServers(AccountStore store, Arguments arguments)
    {
        var hasPlayed = store.PlayerOf(arguments.Id(0)) != null;
        var data = new JObject { ["servers"] = new JArray(Server(hasPlayed ? E_ServerStatus.Smooth : E_ServerStatus.New)) };
        if (hasPlayed)
            data["last_login_server"] = new JObject { ["id"] = LobbyServer.ServerId };
        return Data(data);
    }

    private static JObject ListServersWithPlayer(AccountStore store, Arguments arguments) =>
        Data(new JObject { ["servers"] = store.PlayerOf(arguments.Id(0)) == null ? [] : new JArray(LobbyServer.ServerId) });

    private JObject SignUp(AccountStore store, Arguments arguments, Password? password)
    {
        var name = arguments.Text(0);
        if (name.Length is 0 or > LobbyLimits.LongestAccountName || !name.All(char.IsAsciiLetterOrDigit))
            throw new Refusal(ErrorCode.NotPossible);
        if (password == null || arguments.Text(1).Length > LongestPassword)
            throw new Refusal(ErrorCode.NotPossible);
        var account = store.Create(name, password, Own, lobby.Now) ?? throw new Refusal(ErrorCode.AccountExists);
        return new() { ["user_id"] = account.Id };
    }

    private JObject SignIn(AccountStore store, Arguments arguments, Password? password) =>
        Begin(store, Check(store, arguments.Text(0), password));

    private Account Check(AccountStore store, string name, Password? password)
    {
        if (store.FindAccount(name) is not { } account)
            throw new Refusal(store.TakeNotice(0) ?? ErrorCode.WrongPassword);
        // Again, since the password was computed meanwhile: other guesses may have arrived together with this one.
        var now = lobby.Options.Uptime();
        if (guesses.Holds(account.Id, now))
            throw new Refusal(ErrorCode.TooManyGuesses);
        var isRight = password?.Is(store.PasswordOf(name)) == true;
        guesses.Note(account.Id, isRight, now);
        return isRight ? account : throw new Refusal(ErrorCode.WrongPassword);
    }

    /// <summary>
    /// Without a name it is the default guest; further installations bring a guest name of their own. Neither needs a password, which could
    /// be lost: the servers answer only games of the user whose accounts these are.
    /// </summary>
    private JObject SignInGuest(AccountStore store, Arguments arguments, Password? password)
    {
        var name = arguments.Text(0);
        if (name == "")
            return Begin(store, Unnamed(store, "guest of " + arguments.Text(2), Guest));
        var isGuestName = name.StartsWith(LocalServers.GuestPrefix, StringComparison.Ordinal) && name.Length <= LongestGuestName;
        return isGuestName ? Begin(store, Unnamed(store, name, Guest)) : SignIn(store, arguments, password);
    }

    private JObject SignInPlatform(AccountStore store, Arguments arguments)
    {
        var (platform, request) = Verified(arguments);
        return Begin(store, store.FindPlatform(platform, request) ?? Unnamed(store, $"platform {platform} {request}", Platform), Platform);
    }

    private JObject Unbind(AccountStore store, Arguments arguments)
    {
        var (platform, request) = Verified(arguments);
        return store.Unbind(platform, request) ? Status(false) : throw new Refusal(ErrorCode.NotPossible);
    }

    /// <summary>A platform's number is no secret: only the platform can say that the caller owns it.</summary>
    private (string Platform, string Request) Verified(Arguments arguments) =>
        lobby.Options.VerifyPlatformLogin(arguments.Text(0), arguments.Text(1))
            ? (arguments.Text(0), arguments.Text(1))
            : throw new Refusal(ErrorCode.NotPossible);

    private JObject SignInSdk(AccountStore store, Arguments arguments) =>
        Begin(store, Unnamed(store, "sdk " + arguments.Any(1)?["data"]?.ToString(Formatting.None), Sdk));

    /// <summary>Names with a space or a hyphen can't be registered, so no password opens these accounts.</summary>
    private Account Unnamed(AccountStore store, string name, string kind) =>
        store.FindAccount(name) ?? store.Create(name, null, kind, lobby.Now)!;

    private JObject Begin(AccountStore store, Account account, string? kind = null)
    {
        if (store.TakeNotice(account.Id) is { } notice)
            throw new Refusal(notice);
        return Data(new JArray(account.Id, store.BeginSession(account, lobby.Now), kind ?? account.Kind, account.Created, account.LastLogin));
    }

    private static JObject IsBound(AccountStore store, Arguments arguments)
    {
        var account = store.FindAccount(arguments.Text(0)) ?? throw new Refusal(ErrorCode.NoSuchPlayer);
        return Status(store.HasPlatform(account));
    }

    private JObject Bind(AccountStore store, Arguments arguments, Password? password)
    {
        var account = Check(store, arguments.Text(0), password);
        return store.Bind(account, arguments.Text(2), arguments.Text(3)) ? Status(true) : throw new Refusal(ErrorCode.PlatformTaken);
    }
}
