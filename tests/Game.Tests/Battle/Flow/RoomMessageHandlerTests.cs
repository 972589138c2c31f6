namespace Vyr.Tests;

/// <summary>What the client makes of single room messages, in a real battle in which no other fighter acts.</summary>
public sealed class RoomMessageHandlerTests : IDisposable
{
    private const uint Turret = 77;

    private readonly WholeGame game = WholeGame.InBattle(people: 3, amend: WholeGame.WithoutBots);

    private static uint Me => WholeGame.Hero.unitId;
    private uint Enemy => game.Others[0].UnitId;
    private uint Friend => game.Others[1].UnitId;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AKillCountsForTheResponsibleFighter()
    {
        const SERVER_OBJECT_TYPE Gun = SERVER_OBJECT_TYPE.Gun, Trap = SERVER_OBJECT_TYPE.Trigger;
        var summon = SkillEffectCfgMgr.instance.ItemTable.Values.First(rows => rows[0].EffectType == (int)SkillEffectType.SummonNpc)[0];
        var body = new OutHeroInfo { typeId = 3, heroId = (uint)summon.EffectBase, hp = 100, baseHp = 100, guns = [], buffs = [] };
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
        var feed = game.Record(Model.instance().ShowBattleMessage, entry => entry);

        foreach (var (killer, cause, victim, credited) in ((uint, SERVER_OBJECT_TYPE, uint, uint)[])
        [
            (Me, Gun, Enemy, Me),
            (Turret, Gun, Enemy, Friend),
            (Enemy, SERVER_OBJECT_TYPE.Bomb, Enemy, 0),
            (Enemy, Trap, Me, Enemy),
            (Me, Trap, Friend, 0),
            (404, Trap, Enemy, 0),
            (0, SERVER_OBJECT_TYPE.Wall, Friend, 0),
        ])
        {
            foreach (var stats in BattleDataMgr.mapStatsCharacters.Values) stats.ResetBattleData();
            game.Receive(new OutPlayerDie { ownerId = killer, itemType = (byte)cause, playerId = victim, mulKillTimes = 7 });
            Assert.True(WholeGame.Battle.FindFighter(victim)!.IsDead);
            foreach (var unit in (uint[])[Me, Friend, Enemy])
            {
                var stats = BattleDataMgr.GetCharacterStats(unit)!;
                Assert.Equal((unit == credited ? 1u : 0, unit == victim ? 1u : 0), (stats.killsCount, stats.DeathsCount));
            }
            game.Receive(new OutReliveInfo { playerId = victim, locX = -20 });
        }
        Assert.Equal(5, feed[1].multiKillTimes);
        Assert.Same(WholeGame.Battle.FindFighter(Friend), feed[1].eventers[0]);

        game.Receive(new OutPlayerDie { ownerId = Enemy, itemType = (byte)Gun, playerId = Turret });
        Assert.Equal((7, 0u), (feed.Count, BattleDataMgr.GetCharacterStats(Enemy)!.killsCount));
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
        var enemy = WholeGame.Battle.FindFighter(Enemy)!;
        enemy.AddSkill(SnapTrap);
        enemy.UpdateAllSkillLevel(3);

        game.Receive(new OutPutTrigger { playerId = Enemy, trigger = new() { id = 900, triggerId = SnapTrapRow, campId = 2, hp = 40 } });

        var trap = WholeGame.Battle.mapEntities[900];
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
    public void TheLastHeroChangeTakesEffectAtTheRespawnAndABrokenOneKeepsTheOldHero()
    {
        const uint Rook = 300001, Juno = 300005;
        var record = game.Others[0].Heard.OfType<OutPlayerInfo>().First(player => player.playerId == Me);
        var old = WholeGame.Hero;
        var replaced = game.Record(WholeGame.Battle.ChangeHeroTrigger, hero => hero);
        var death = new OutPlayerDie { playerId = Me };
        var respawn = new OutReliveInfo { playerId = Me, locX = -20 };

        game.Expect("Cannot find hero config id");
        game.Expect("Current Hero is null");
        game.Receive(death, Change(404), respawn);
        Assert.Equal((old, false), (WholeGame.Hero, old.IsDead));

        game.Receive(death);
        game.Receive(Change(Rook));
        game.Receive(Change(Juno), respawn);
        game.Run(1);
        Assert.Equal([old], replaced);
        Assert.Equal(((int)Juno, (int)Juno), (WholeGame.Hero.configData!.Id, BattleDataMgr.GetCharacterStats(Me)!.heroId));
        Assert.Equal(WholeGame.Hero.CHp, WholeGame.Hero.health);
        Assert.Same(WholeGame.Hero.agent!.Object, GameCamera.Instance!.targetPlayer);

        OutChangeHero Change(uint hero)
        {
            record.heroId = record.heros[0].heroId = hero;
            record.heros[0].skinId = 0;
            return new() { playerId = Me, heroId = hero, info = record };
        }
    }
}
