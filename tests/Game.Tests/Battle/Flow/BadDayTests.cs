using LiteNetLib;
using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>Whatever goes wrong with the room, the player is told, and finds the way back into the battle.</summary>
public sealed class BadDayTests
{
    /// <summary>The player's own game runs the servers, which end the battle next and pay everybody for what was played.</summary>
    [Fact]
    public void ClosingTheWindowGivesNothingUp()
    {
        using var game = WholeGame.InBattle(people: 2);
        var people = game.Order.Seats.Where(seat => !seat.IsBot).Select(seat => seat.Name).ToArray();
        var before = people.Select(Gold).ToArray();
        game.Run(60);
        Host.Quit();
        game.Frame();
        game.Servers.Rooms.EndBattles();
        game.Frame();
        Assert.Equal([true, true], people.Select((name, i) => Gold(name) > before[i]));

        int Gold(string name) => game.Servers.Lobby.WithAccounts(store => store.FindPlayer(name))!.MoneyOf(GoodsType.Gold);
    }

    private static string Text(int number, int? code = null) =>
        Language.GetValue($"RakNetManager_{number:00}") + (code == null ? "" : $"(errorcode:{code})");

    [Fact]
    public void ACutAtAnyStepEndsInADialogAndTheNextLoginRejoins()
    {
        using var game = new WholeGame { FrameSeconds = 0.1 };
        game.LogIn();
        game.RoomsAreReachable = false;
        game.OpenRoom();
        Assert.Equal(Text(4, 17), game.Confirm());
        game.RoomsAreReachable = true;

        // Until the scene is ready it can't tell a cut from a battle that is over.
        foreach (var (request, dialog) in ((Type, string)[])
        [
            (typeof(InLogin), Text(6, 22)),
            (typeof(InGetRoomDetailInfo), Text(10)),
            (typeof(InGetSkillActionInfo), Text(10)),
            (typeof(InGetRoomRoundTime), Text(10)),
        ])
        {
            game.OnLink = link => link.TamperToRoom = packet =>
            {
                if (ProtocolPlayer.Decode(packet)[0].GetType() == request)
                    link.Cut();
                return packet;
            };
            game.LogIn();
            Assert.Equal(dialog, game.Confirm());
        }

        game.OnLink = null;
        game.Rejoin();
        game.Link.Cut();
        Assert.Equal(Text(6, 22), game.Confirm());
        game.Rejoin();
        Assert.Equal(9, WholeGame.Battle.mapCharacters.Values.Count(fighter => !fighter.IsSummoned));
        Assert.All(WholeGame.Battle.mapCharacters.Values, fighter => Assert.True(fighter.model.IsAlive()));
    }

    /// <summary>The battle ends behind the dialog, and there is no battle screen that could show the result.</summary>
    [Fact]
    public void ACutWhileTheBattleIsSetUpLeavesAWayOut()
    {
        using var game = new WholeGame { FrameSeconds = 0.1 };
        game.OnLink = link => link.TamperToRoom = packet =>
        {
            if (ProtocolPlayer.Decode(packet)[0] is InGetSkillActionInfo)
                link.Cut();
            return packet;
        };
        game.LogIn();
        game.OpenRoom();
        game.Until(() => WholeGame.Battle.HasRecievedBattleResult, seconds: 90);
        game.Run(1);
        Assert.Equal(Text(10), game.Confirm());
    }

    /// <summary>Meanwhile the stand-in keeps throwing, an enemy raises his gun, and a team mate drives a mecha.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(0)]
    public void APlayerWhoRejoinsSeesWhatEverybodyHolds(int grenades)
    {
        using var game = new WholeGame { FrameSeconds = 0.1 };
        game.LogIn();
        game.StartBattle(amend: order => order with { Seats = [.. order.Seats.Take(3)] });
        var room = game.Room!;
        var me = room.Fighters[0];
        var enemy = room.Fighters[1];
        var mate = room.Fighters[2];
        game.AfterFrame += () =>
        {
            foreach (var fighter in room.Fighters)
                fighter.Brain = null;
            if (!enemy.IsAiming)
                room.Guns.Aim(enemy, 90);
            if (me.Client is not { Stage: ClientStage.LoggedIn })
                return;
            room.Casts.Cancel(me);
            room.Casts.Begin(me, me.GrenadeInHand!, Vector2.UnitX, me.Position);
        };
        game.Run(1);
        room.Mechas.Board(mate, room.Triggers.Drop(890012, mate.Position).Id);
        me.GrenadeInHand!.ItemCount = grenades;
        game.Link.Cut();
        game.Confirm();
        game.Rejoin();
        game.Run(1);

        Assert.Equal(grenades, me.GrenadeInHand.ItemCount);
        Assert.Equal(grenades, WholeGame.Hero.owner!.CurrentBombInfo!.remained);
        Assert.True(WholeGame.Battle.FindFighter(enemy.Id)!.IsAiming);
        Assert.All(BattleDataMgr.mapStatsCharacters.Values, entry => Assert.NotNull(HudText.HeroIcon(entry)));
    }

    [Fact]
    public void APlayerWhoRejoinsKnowsWhatThoseWhoHaveLeftHadEarned()
    {
        using var game = WholeGame.InBattle(801101, people: 3, amend: WholeGame.WithoutBots);
        game.FrameSeconds = 0.1;
        var leaver = game.Room!.Fighters[1];
        game.Room.Triggers.Drop(game.Room.Map.IoItem, leaver.Position, exp: 90);
        game.Run(0.5);
        game.Others[0].Send(new InLogout());
        game.Run(0.5);
        game.Link.Cut();
        game.Confirm();
        game.Rejoin();
        game.Run(1);

        var line = BattleDataMgr.GetCharacterStats(leaver.Seat.FightId)!;
        Assert.Equal((90u, StatsCharacterBase.Away), (line.exp, line.status));
    }

    [Fact]
    public void ARoomThatAcceptsThePlayerAgainAndAgainIsGivenUp()
    {
        using var game = new WholeGame { FrameSeconds = 0.1 };
        game.LogIn();
        RakNetManager.CreateTransport = () => new RevolvingDoor();
        game.OpenRoom();
        Assert.Equal(Text(4, 17), game.Confirm(seconds: 22));
    }

    [Fact]
    public void ARoomThatIsSilentOrGoneLeavesTheClientFitForTheNextBattle()
    {
        using var game = new WholeGame { FrameSeconds = 0.1 };
        game.LogIn();
        game.OnLink = link => link.TamperToClient = _ => null;
        game.OpenRoom();
        game.Run(19);
        Assert.Null(WholeGame.Dialog);
        Assert.Equal(Text(4, 17), game.Confirm(seconds: 2));
        Assert.False(game.Link.IsOpen);

        // The training camp's cooldowns read this clock too.
        var failedAt = RakNetManager.currentTime;
        game.Frame();
        Assert.NotEqual(failedAt, RakNetManager.currentTime);

        game.OnLink = link => link.TamperToRoom = _ => ProtocolPlayer.Encode(new InLogin { roomId = 404, playerToken = "a,b,1,404" });
        game.LogIn();
        Assert.Equal(Text(7, 10000), game.Confirm());
        game.Until(() => WholeGame.IsInLobby);
        game.OnLink = null;
        game.StartBattle();
    }

    [Fact]
    public void DamagedPacketsAreDroppedAndAResultThatNeverComesIsReported()
    {
        using var game = WholeGame.InBattle(amend: WholeGame.WithoutBots);
        var pongs = game.Record(BaseMessage.OutPongSignal, _ => 0);
        var damage = new Queue<Func<string, string>>([_ => "no Base64!", _ => "", packet => packet[..12]]);
        game.Expect("Dropped");
        game.Link.TamperToClient = packet => damage.TryDequeue(out var spoil) ? spoil(packet) : packet;
        game.Until(() => damage.Count == 0);
        WholeGame.Battle.SendPing();
        game.Until(() => pongs.Count > 0, seconds: 1);

        game.Receive(new OutBattleEnd { winCamp = 1 });
        game.Run(4.5);
        Assert.Null(WholeGame.Dialog);
        Assert.Equal(Text(10), game.Confirm(seconds: 1));
        game.Until(() => WholeGame.IsAtLogin);
        Assert.Null(BattleDataMgr.instance);
    }

    /// <summary>A machine under load is silent too. A killed server never comes back: nobody knows its address, or another has its name.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ASilentRoomIsGivenUpOnceItsServerHasEnded(bool hasSuccessor)
    {
        var server = new NetManager(Welcome()) { UnsyncedEvents = true };
        server.Start();
        var transport = new UdpRoomTransport { DoubtMs = 500 };
        var oldBook = AddressBook.Find;
        try
        {
            AddressBook.Find = new ServerAddress(1, server.LocalPort, RoomLink.DefaultKey).Locate;
            transport.Connect(ServerAddress.Host, server.LocalPort);
            Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_REQUEST_ACCEPTED, Next(transport));
            server.Stop(sendDisconnectMessages: false);
            Assert.False(SpinWait.SpinUntil(transport.Receive, TimeSpan.FromSeconds(1)));
            AddressBook.Find = hasSuccessor
                ? new ServerAddress(1, server.LocalPort + 1, RoomLink.DefaultKey).Locate
                : _ => throw new IOException("No servers run on this machine");
            Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_LOST, Next(transport));
        }
        finally
        {
            AddressBook.Find = oldBook;
            transport.ShutDown(0);
        }
    }

    /// <summary>As under load, when what a new guest says arrives before the server has noted him.</summary>
    [Fact]
    public void AServerThatDoesNotKnowItsNewGuestIsCalledAgain()
    {
        var server = new NetManager(Welcome()) { UnsyncedEvents = true };
        server.Start();
        var transport = new UdpRoomTransport();
        transport.Connect("127.0.0.1", server.LocalPort);
        Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_REQUEST_ACCEPTED, Next(transport));
        server.DisconnectPeerForce(server.FirstPeer);
        Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_REQUEST_ACCEPTED, Next(transport));
        transport.ShutDown(0);
        server.Stop();
    }

    private static EventBasedNetListener Welcome()
    {
        var events = new EventBasedNetListener();
        events.ConnectionRequestEvent += request => request.Accept();
        return events;
    }

    private static RakNetManager.DefaultMessageIDTypes Next(UdpRoomTransport transport)
    {
        Assert.True(SpinWait.SpinUntil(transport.Receive, TimeSpan.FromSeconds(20)));
        return transport.GetPacketIdentifier();
    }

    [Fact]
    public void TheUdpTransportReachesARoomServerAndNoticesItsEnd()
    {
        using var server = new RoomServer(new(new() { Log = _ => { } }), port: 0);
        var transport = new UdpRoomTransport();
        Assert.False(transport.Connect("127.0.0.1", 0));
        Assert.True(transport.Connect("127.0.0.1", server.Port));
        Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_REQUEST_ACCEPTED, Next(transport));

        transport.Send(new FrameCodec().Packet(new InLogin { roomId = 404, playerToken = "a,b,1,404" }), RaknetUdpType.Reliable);
        Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_USER_PACKET_ENUM, Next(transport));
        var answer = ProtocolPlayer.Decode(System.Text.Encoding.ASCII.GetString(transport.GetPacketData()));
        Assert.Equal(10000, Assert.IsType<OutError>(Assert.Single(answer)).errorId);
        Assert.Equal(RakNetManager.DefaultMessageIDTypes.ID_DISCONNECTION_NOTIFICATION, Next(transport));
        transport.ShutDown(0);
    }

    private sealed class RevolvingDoor : QueuedRoomTransport
    {
        private uint openedAt;

        public override bool Send(ReadOnlySpan<byte> stringBase64, RaknetUdpType type) => true;

        protected override bool Open(string address, int port) => true;

        protected override void Poll()
        {
            if (GetTime() - openedAt < 1000)
                return;
            openedAt = GetTime();
            Enqueue(RakNetManager.DefaultMessageIDTypes.ID_CONNECTION_REQUEST_ACCEPTED);
        }

        protected override void Close() { }
    }
}
