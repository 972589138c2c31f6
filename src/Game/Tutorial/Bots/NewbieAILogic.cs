using Vyr.Battle.Actors;

namespace Vyr.Tutorial;

/// <summary>A tutorial bot's fighting state: whom it shoots at, and how far its reload is.</summary>
public class NewbieAILogic : Component
{
    private float reloadTime;
    private bool isReload;

    public AgentHuman Owner { get; private set; } = null!;
    public ComponentNewbieAI OwnerController { get; private set; } = null!;
    public NewbieAIBlackboard? blackboard { get; private set; }

    public virtual void Initialize()
    {
        Owner = Get<AgentHuman>()!;
        OwnerController = Get<ComponentNewbieAI>()!;
        blackboard = new(Owner.logicalData!);
    }

    public void Aim() => OwnerController.Aim();

    public void StartFire() => OwnerController.StartFire();

    public void Dead() => OwnerController.Dead();

    public void Reload()
    {
        OwnerController.StartReload();
        isReload = true;
        reloadTime = 0;
    }

    /// <summary>True when no reload runs.</summary>
    public bool StopReload() => !isReload;

    /// <summary>True when the magazine is empty.</summary>
    public bool CheckBullet() => blackboard?.character.EquippedWeapons is { IsOutOfBullets: true };

    protected override void EachFrame()
    {
        if (!isReload || blackboard?.character is not { } bot)
            return;
        reloadTime += Clock.FrameTime;
        if (reloadTime <= bot.CurrentRSpd)
            return;
        isReload = false;
        OwnerController.StopReload();
        bot.EquippedWeapons?.RefullCurrentWeapon();
    }
}

/// <summary>What a bot knows.</summary>
public sealed class NewbieAIBlackboard(BattleCharacterBase character)
{
    public readonly BattleCharacterBase character = character;
    public ComponentPlayerOwner? enemy;
}
