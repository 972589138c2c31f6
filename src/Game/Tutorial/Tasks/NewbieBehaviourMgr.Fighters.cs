using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Rendering;
using Vyr.Tables;
using static Engine.BehaviourTree;

namespace Vyr.Tutorial;

// The hero, and the second tutorial's two bots.
public sealed partial class NewbieBehaviourMgr
{
    private const int FirstBotSeat = 1, SecondBotSeat = 2;

    /// <summary>The entities at which the first bot appears; at any other the second does.</summary>
    private static readonly int[] FirstBotPlaces = [17, 19, 22];

    /// <summary>Where the bots wait for their first entrance, far out of sight.</summary>
    private static readonly Vector3 ParkingPosition = new(0, 0, -500);

    /// <summary>By seat: the bots that have been placed, until their deaths are counted.</summary>
    private readonly OrderedDictionary<int, BattleCharacterBase> npcDic = [];

    private BattleCharacterBase? npc1;
    private BattleCharacterBase? npc2;

    public void InitNpc()
    {
        npcDic.Clear();
        npc1 = CreateBot(FirstBotSeat);
        npc2 = CreateBot(SecondBotSeat);
    }

    /// <summary>Places a bot at each entity; a dead one comes back to life.</summary>
    [TreeTask]
    public void InitNpc(List<int> index)
    {
        foreach (var id in index)
        {
            var isFirst = FirstBotPlaces.Contains(id);
            if (Entity(id) is not { } entity || (isFirst ? npc1 : npc2) is not { agent: { } body } bot)
                continue;
            if (bot.health < 1)
            {
                body.AddReborn(entity.position);
                bot.health = bot.CHp;
            }
            bot.Teleport(entity.position);
            ShowEntrance(body);
            npcDic[isFirst ? FirstBotSeat : SecondBotSeat] = bot;
        }
        SucceedIf(index.Count > 0);
    }

    /// <summary>Lets the placed bots fight, or holds them.</summary>
    [TreeTask]
    public void NpcLaunch(bool value)
    {
        foreach (var (_, bot) in npcDic)
            bot.model?.GetInChildren<NewbieNpcMgr>()?.NpcLaunch(value);
        Succeed();
    }

    [TreeTask]
    public void CheckNpcDie() => SucceedIf(npcDic.Count == 0);

    /// <summary>Counts one dead bot, if there is one.</summary>
    [TreeTask]
    public bool NpcDieScore()
    {
        foreach (var (seat, bot) in npcDic)
        {
            if (bot.health > 0)
                continue;
            bot.agent?.Get<ComponentNewbieAI>()?.Dead();
            Tutorial.UpdateScore.Raise(1);
            npcDic.Remove(seat);
            return true;
        }
        return false;
    }

    [TreeTask]
    public void NpcDie()
    {
        foreach (var (_, bot) in npcDic)
            bot.health = 0;
        Succeed();
    }

    /// <summary>The same, shown as a hit.</summary>
    [TreeTask]
    public void SetNpcDamage()
    {
        foreach (var (_, bot) in npcDic)
        {
            var damage = bot.health;
            bot.health = 0;
            bot.agent?.AddInjury(damage, Vector3.Zero);
        }
        Succeed();
    }

    /// <param name="index">The seat whose hero the player takes.</param>
    [TreeTask]
    public void ChangeHero(int index)
    {
        NewbieScene.Instance?.ChangeHero(index);
        ShowEntrance(Hero.agent!);
        Succeed();
    }

    /// <summary>Never kills.</summary>
    [TreeTask]
    public void SetHeroDamage(int damage)
    {
        Hero.health = Math.Max(Hero.health - damage, 1);
        Hero.agent?.AddInjury(damage, Vector3.Zero);
        Succeed();
    }

    [TreeTask]
    public void SetHeroHeal(int heal)
    {
        Hero.health += heal;
        Hero.OnHeal(null, null, heal, Vector3.Zero, 1, 0);
        Succeed();
    }

    /// <summary>How many grenades the hero has.</summary>
    [TreeTask]
    public void SetBombRemaind(int count)
    {
        Hero.owner?.CurrentBombInfo?.remained = count;
        Hero.BombRemain = (uint)Math.Max(count, 0);
        Succeed();
    }

    /// <summary>A fallen hero is back after some seconds; steps that need it on its feet wait for that.</summary>
    [TreeTask]
    public void CheckHeroAlive() => SucceedIf(!Hero.IsDead);

    private Vector3? PlaceOfFirstBot() => npcDic.Count > 0 ? npcDic.GetAt(0).Value.agent?.Position : null;

    private static BattleCharacterBase CreateBot(int seat)
    {
        var bot = Tutorial.InitNewbieCharacters(BattleDataMgr.battleRoomData!.Seats![seat].Player!);
        if (bot.model == null || Asset.Instantiate("Battle/NpcBehaviour", bot.model) is not { } behaviour)
            throw new InvalidOperationException($"The bot of seat {seat} can't be built.");
        bot.Teleport(ParkingPosition);
        behaviour.Name = $"npc_{seat}";
        behaviour.Get<NewbieNpcMgr>()!.Init(bot);
        return bot;
    }

    /// <summary>A copy from the pool each time: one that was kept would go with the model that it hangs on.</summary>
    private static void ShowEntrance(Agent fighter)
    {
        if (BattleDataMgr.instance?.cache?.GetSceneEffectByPerformanceId((int)GlobalVarCfgMgr.CHANGE_HERO_EFFECTID) is not { } effect)
            return;
        effect.GetOrAdd<PoolableParticleRecycle>();
        // It takes its place and its sound from the level-up.
        fighter.AttachEffectByPerformanceId((int)GlobalVarCfgMgr.BATTLE_LEVELUP_EFFECTID, effect);
    }
}
