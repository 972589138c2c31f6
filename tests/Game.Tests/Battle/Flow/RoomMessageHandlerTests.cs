namespace Vyr.Tests;

/// <summary>What the client makes of single room messages, in a real battle in which no other fighter acts.</summary>
public sealed class RoomMessageHandlerTests : IDisposable
{
    private const uint Turret = 77, Unknown = 404;

    private readonly WholeGame game = WholeGame.InBattle(people: 3, amend: WholeGame.WithoutBots);

    private static uint Me => WholeGame.Hero.unitId;
    private uint Enemy => game.Others[0].UnitId;
    private uint Friend => game.Others[1].UnitId;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AKillCountsForTheResponsibleFighter()
    {
        const uint Nobody = 0;
        BuildFriendsTurret();

        Assert.Equal(Me, CreditFor(Me, SERVER_OBJECT_TYPE.Gun, Enemy));
        Assert.Equal(Friend, CreditFor(Turret, SERVER_OBJECT_TYPE.Gun, Enemy));
        Assert.Equal(Nobody, CreditFor(Enemy, SERVER_OBJECT_TYPE.Bomb, Enemy));
        Assert.Equal(Enemy, CreditFor(Enemy, SERVER_OBJECT_TYPE.Trigger, Me));
        Assert.Equal(Nobody, CreditFor(Me, SERVER_OBJECT_TYPE.Trigger, Friend));
        Assert.Equal(Nobody, CreditFor(Unknown, SERVER_OBJECT_TYPE.Trigger, Enemy));
        Assert.Equal(Nobody, CreditFor(Nobody, SERVER_OBJECT_TYPE.Wall, Friend));

        uint CreditFor(uint killer, SERVER_OBJECT_TYPE cause, uint victim)
        {
            foreach (var stats in BattleDataMgr.mapStatsCharacters.Values)
                stats.ResetBattleData();
            game.Receive(new OutPlayerDie { ownerId = killer, itemType = (byte)cause, playerId = victim });
            Assert.True(WholeGame.Battle.FindFighter(victim)!.IsDead);
            game.Receive(new OutReliveInfo { playerId = victim, locX = -20 });

            Assert.Equal([victim], UnitsBy(stats => stats.DeathsCount));
            return UnitsBy(stats => stats.killsCount).SingleOrDefault(Nobody);
        }

        // Each as often as it is counted.
        IEnumerable<uint> UnitsBy(Func<StatsCharacterBase, uint> count) => new[] { Me, Friend, Enemy }
            .SelectMany(unit => Enumerable.Repeat(unit, (int)count(BattleDataMgr.GetCharacterStats(unit)!)));
    }

    [Fact]
    public void TheFallenStayDownWhenTheBattleEnds()
    {
        game.Receive(new OutPlayerDie { ownerId = Me, itemType = (byte)SERVER_OBJECT_TYPE.Gun, playerId = Enemy });
        game.Receive(new OutBattleEnd { winCamp = 1 });
        Assert.True(WholeGame.Battle.FindFighter(Enemy)!.IsDead);
    }

    [Fact]
    public void ATurretsKillIsAnnouncedAsItsBuilders()
    {
        const int LongestSeries = 5;
        BuildFriendsTurret();
        var feed = game.Record(Model.instance().ShowBattleMessage, entry => entry);

        game.Receive(new OutPlayerDie
        {
            ownerId = Turret,
            itemType = (byte)SERVER_OBJECT_TYPE.Gun,
            playerId = Enemy,
            mulKillTimes = LongestSeries + 2,
        });

        var entry = Assert.Single(feed);
        Assert.Same(WholeGame.Battle.FindFighter(Friend), entry.eventers[0]);
        Assert.Equal(LongestSeries, entry.multiKillTimes);
    }

    [Fact]
    public void ADestroyedTurretIsNoKill()
    {
        BuildFriendsTurret();
        var feed = game.Record(Model.instance().ShowBattleMessage, entry => entry);

        game.Receive(new OutPlayerDie { ownerId = Enemy, itemType = (byte)SERVER_OBJECT_TYPE.Gun, playerId = Turret });

        Assert.Empty(feed);
        Assert.Equal(0u, BattleDataMgr.GetCharacterStats(Enemy)!.killsCount);
    }

    [Fact]
    public void OnlyTheAnswerToItsLastReportMovesTheLocalFighter()
    {
        game.Link.TamperToClient = _ => null;
        var requests = game.RecordRequests();
        var start = WholeGame.Hero.agent!.Position;
        var elsewhere = start + new Vector3(0, 0, 2.5f);
        var correction = new OutLocSync { playerId = Me, locX = elsewhere.X, locY = elsewhere.Z };

        game.Receive(correction, Snapshot(start + new Vector3(0, 0, 1.8f)), Snapshot(elsewhere, staleBy: 1));
        Assert.Empty(requests.OfType<InLocSync>());
        game.Receive(Snapshot(elsewhere), Snapshot(elsewhere));
        game.Run(0.25);
        game.Receive(Snapshot(elsewhere));
        Assert.Equal([start.Z, start.Z], requests.OfType<InLocSync>().Select(report => report.locY));

        game.Receive(correction);
        Assert.Equal(start.Z, WholeGame.Hero.agent.Position.Z, 0.01f);
        game.Receive(correction);
        Assert.Equal(elsewhere.Z, WholeGame.Hero.agent.Position.Z, 0.01f);

        static OutPlayerSimpleInfo Snapshot(Vector3 at, int staleBy = 0) => new()
        {
            playerId = Me,
            locX = (short)(at.X * 10),
            locY = (short)(at.Z * 10),
            indexId = (ushort)(WholeGame.Battle.changeStateIndex - staleBy),
        };
    }

    [Fact]
    public void ATrapIsAsStrongAsTheSkillThatSetItAndHasItsHitPoints()
    {
        const int SnapTrap = 500702, SnapTrapRow = 851003;
        const uint Trap = 900;
        var enemy = WholeGame.Battle.FindFighter(Enemy)!;
        enemy.AddSkill(SnapTrap);
        enemy.UpdateAllSkillLevel(3);

        game.Receive(new OutPutTrigger { playerId = Enemy, trigger = new() { id = Trap, triggerId = SnapTrapRow, campId = 2, hp = 40 } });

        var trap = WholeGame.Battle.mapEntities[Trap];
        Assert.Equal(3, trap.SkillData!.Level);
        Assert.Equal(40, trap.HP);
    }

    [Fact]
    public void AnEnemysGunShowsAsManyShotsAsItFired()
    {
        const ushort Full = 30;
        const int Fired = 6;
        var enemy = WholeGame.Battle.FindFighter(Enemy)!;
        var gun = enemy.GetGunInfo()!;
        var seen = 0;
        game.Receive(new OutWeaponLiftUp { playerId = Enemy }, new OutShootStart { playerId = Enemy });
        for (var shot = 0; shot < Fired; shot++)
        {
            game.Receive(new OutShoot { playerId = Enemy, bulletRemain = Full });
            game.Run(shot < Fired - 1 ? enemy.CurrentFireSpeed : 0.2);
            seen += Full - gun.BulletsRemain;
        }
        Assert.Equal(Fired, seen);
    }

    [Fact]
    public void APlayerWhoRejoinsInAMechaHasItsControlsAndOnFootItsGrenades()
    {
        const int MechaRow = 890012;
        game.FrameSeconds = 0.1;
        var room = game.Room!;
        var me = room.Fighters[0];
        room.Mechas.Board(me, room.Triggers.Drop(MechaRow, me.Position).Id);
        game.Link.Cut();
        game.ServersAreStalled = true;
        game.Confirm();
        game.ServersAreStalled = false;
        game.Rejoin();
        Assert.True(WholeGame.Hero.IsMecha);
        Assert.Null(CUIJoyStickPanel.instance);
        var shooters = game.Record(BaseMessage.OutShootSignal, shot => shot.playerId);
        game.Play("wait 1\naim floor 0 0\nhold MouseLeft 1");
        Assert.Contains(Me, shooters);

        room.Mechas.Leave(me);
        var casters = game.Record(BaseMessage.OutCastSkillActionSignal, cast => cast.playerId);
        game.Play("wait 1\nhold G 0.3\nwait 1");
        Assert.Equal([Me], casters);
    }

    [Fact]
    public void TheLastHeroChangeTakesEffectAtTheRespawn()
    {
        const uint Rook = 300001, Juno = 300005;
        var old = WholeGame.Hero;
        var replaced = game.Record(WholeGame.Battle.ChangeHeroTrigger, hero => hero);

        game.Receive(new OutPlayerDie { playerId = Me });
        game.Receive(ChangeTo(Rook));
        game.Receive(ChangeTo(Juno), new OutReliveInfo { playerId = Me, locX = -20 });
        game.Run(1);

        Assert.Equal([old], replaced);
        Assert.Equal((int)Juno, WholeGame.Hero.configData!.Id);
        Assert.Equal((int)Juno, BattleDataMgr.GetCharacterStats(Me)!.heroId);
        Assert.Equal(WholeGame.Hero.CHp, WholeGame.Hero.health);
        Assert.Same(WholeGame.Hero.agent!.Object, GameCamera.Instance!.targetPlayer);
    }

    [Fact]
    public void AChangeToAnUnknownHeroKeepsTheOldOne()
    {
        var old = WholeGame.Hero;

        game.Expect("Cannot find hero config id");
        game.Expect("Current Hero is null");
        game.Receive(new OutPlayerDie { playerId = Me }, ChangeTo(Unknown), new OutReliveInfo { playerId = Me, locX = -20 });

        Assert.Same(old, WholeGame.Hero);
        Assert.False(old.IsDead);
    }

    private void BuildFriendsTurret()
    {
        var summon = SkillEffectCfgMgr.instance.ItemTable.Values.First(rows => rows[0].EffectType == (int)SkillEffectType.SummonNpc)[0];
        var body = new OutHeroInfo
        {
            typeId = (byte)E_ServerCharacterInitType.Robot,
            heroId = (uint)summon.EffectBase,
            hp = 100,
            baseHp = 100,
            guns = [],
            buffs = [],
        };
        game.Receive(
            new OutPlayerInfo
            {
                playerId = Turret,
                originId = "0_77",
                sourceId = Friend,
                campId = 1,
                difficulty = 2,
                heroId = body.heroId,
                heros = [body],
                firesets = [],
            },
            new OutSummonNewNPC { playerId = Turret });
    }

    private OutChangeHero ChangeTo(uint hero)
    {
        var record = game.Others[0].Heard.OfType<OutPlayerInfo>().First(player => player.playerId == Me);
        record.heroId = record.heros[0].heroId = hero;
        record.heros[0].skinId = 0;
        return new() { playerId = Me, heroId = hero, info = record };
    }
}
