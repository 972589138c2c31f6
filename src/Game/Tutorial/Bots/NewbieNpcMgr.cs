using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using static Engine.BehaviourTree;

namespace Vyr.Tutorial;

/// <summary>The vocabulary of a tutorial bot's script. Without a fighter, the tasks that act keep running.</summary>
public sealed class NewbieNpcMgr : Component
{
    /// <summary>Beyond the margin of <see cref="ComponentNewbieAI.OutofRange"/>; together as far as the player sees sideways.</summary>
    private const float SightMetres = 5;

    private BattleCharacterBase? character;
    private ComponentNewbieAI npcOwner = null!;
    private NewbieAILogic npcLogic = null!;
    private bool isStart;

    /// <summary>The bot may attack.</summary>
    public bool isLaunch { get; private set; }

    /// <summary>Looked up each time, because the player changes heroes.</summary>
    private static ComponentPlayerOwner? heroOwner => BattleDataMgr.instance?.BattleHero?.agent.OrNull()?.Get<ComponentPlayerOwner>();

    public void Init(BattleCharacterBase npc)
    {
        character = npc;
        npcOwner = npc.agent!.Get<ComponentNewbieAI>()!;
        npcLogic = npc.agent.Get<NewbieAILogic>()!;
        isStart = true;
    }

    public void NpcLaunch(bool value) => isLaunch = value;

    [TreeTask] public bool IsLaunch() => isLaunch;
    [TreeTask] public bool IsDead() => character is { health: < 1 };
    [TreeTask] public bool CheckBullet() => character != null && npcLogic.CheckBullet();
    [TreeTask] public bool IsReload() => !FindEnemy() || !npcLogic.StopReload();

    /// <summary>The player's hero lives, is near, and has no cover.</summary>
    [TreeTask]
    public bool SeesHero() =>
        FindEnemy() && heroOwner is { Owner.IsAlive: true } && !npcOwner.OutofRange(SightMetres) && npcOwner.CanSee();

    [TreeTask]
    public void IsStart()
    {
        if (isStart)
            Succeed();
    }

    [TreeTask]
    public void StartFire()
    {
        if (!FindEnemy())
            return;
        npcLogic.Aim();
        npcLogic.StartFire();
        Succeed();
    }

    [TreeTask]
    public void StopFire()
    {
        if (character == null)
            return;
        if (character.IsAiming)
            npcOwner.StopShoot();
        Succeed();
    }

    [TreeTask]
    public void Reload()
    {
        if (!FindEnemy())
            return;
        npcLogic.Reload();
        Succeed();
    }

    [TreeTask]
    public void Dead()
    {
        if (character == null)
            return;
        npcLogic.Dead();
        Succeed();
    }

    /// <summary>Never succeeds, so the script rests here.</summary>
    [TreeTask]
    public void Over() => isStart = false;

    /// <summary>False without a fighter.</summary>
    private bool FindEnemy()
    {
        if (character != null)
            npcLogic.blackboard!.enemy = heroOwner;
        return character != null;
    }
}
