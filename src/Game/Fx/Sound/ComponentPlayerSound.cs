using Vyr.Battle;
using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>A fighter's voice, and the local player's steps and gun-switch sounds.</summary>
public sealed class ComponentPlayerSound : CBehaviourBase
{
    private static readonly Dictionary<E_WeaponAssortedAnimationSlot, string> weaponSwitchSoundsPath = new()
    {
        [E_WeaponAssortedAnimationSlot.Rifle] = "Audios/SoundEffect/sound_Switch_Rifles_Out",
        [E_WeaponAssortedAnimationSlot.Machinegun] = "Audios/SoundEffect/sound_Switch_Guns_Out",
        [E_WeaponAssortedAnimationSlot.Sniper] = "Audios/SoundEffect/sound_Switch_Lens_Out",
        [E_WeaponAssortedAnimationSlot.Shotgun] = "Audios/SoundEffect/sound_Switch_Shotgun_Out",
        [E_WeaponAssortedAnimationSlot.Flat] = "Audios/SoundEffect/sound_Switch_Flat_Out",
    };

    /// <summary>Metres per second.</summary>
    private const float FastestRun = 9;

    public SoundInfo soundSetup = new();

    private AgentHuman Owner = null!;
    private BattleCharacterBase? fighter;
    private bool hasTriggeredExcited;
    private double lastHitTaken;
    private Vector3 lastPlace;
    private float walked;

    public AudioSource? AudioComponent { get; private set; }

    public AudioClip? InjuriesSound => SourceSounds.PickRandom(soundSetup.injuries);

    protected override void WhenCreated()
    {
        Owner = Get<AgentHuman>()!;
        AudioComponent = Get<AudioSource>();
    }

    public override void Activate()
    {
        fighter = Owner.logicalData;
        hasTriggeredExcited = false;
        fighter?.ActionHandler.Add(HandleAction);
        fighter?.BulletsChangeTrigger.Add(bulletsChangeHandler);
    }

    public override void Recycle()
    {
        base.Recycle();
        fighter?.ActionHandler.Remove(HandleAction);
        fighter?.BulletsChangeTrigger.Remove(bulletsChangeHandler);
        fighter = null;
    }

    protected override void EachFrame()
    {
        if (fighter is not BattleHero)
            return;
        var moved = Vector3.Distance(Owner.Position, lastPlace);
        lastPlace = Owner.Position;
        // Who stands begins with half a step. Dodges and teleports, which are faster than a run, have sounds of their own.
        if (moved == 0 || moved > FastestRun * Clock.FrameTime)
            walked = soundSetup.stepLength / 2;
        else if ((walked += moved) > soundSetup.stepLength)
        {
            walked -= soundSetup.stepLength;
            SourceSounds.Overlay(AudioComponent, SourceSounds.PickRandom(soundSetup.steps), isOwner: true);
        }
    }

    public void PlayHurtSound() => PlaySound(InjuriesSound);

    public void PlaySound(AudioClip? clip)
    {
        if (Owner.IsVisible)
            SourceSounds.PlayOnce(AudioComponent, clip, Owner.IsOwner);
    }

    private void HandleAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionDeath or AgentActionFakeDeath:
                PlaySound(soundSetup.death);
                break;
            case AgentActionInjury injury:
                if (injury.damageScale > 1)
                    PlayHurtSound();
                if (injury is { isCrit: true, attacker: BattleHero } && fighter is { IsMecha: false })
                    BattleAudioManager.Instance?.SoundPlay(ImpactSounds.Critical, Owner.Position);
                if (Owner.IsOwner)
                    PlayHitTaken();
                break;
            case AgentActionSwitchGun when fighter is BattleHero:
                PlaySwitchSound();
                break;
            case AgentActionRoundStart:
            case AgentActionReborn when fighter is BattleHero:
                PlaySound(soundSetup.startFight);
                break;
            case AgentActionAbilityActive { CurrentSkillAction.SkillOwner.IsItemSkill: true } when fighter?.owner?.CurrentBombInfo != null:
                PlaySound(soundSetup.throwBomb);
                break;
        }
    }

    private void PlayHitTaken()
    {
        if (Clock.PreciseRealTime - lastHitTaken < BattleAudioManager.ShortestRepeat)
            return;
        lastHitTaken = Clock.PreciseRealTime;
        SourceSounds.Overlay(AudioComponent, soundSetup.hitTaken, isOwner: true);
    }

    private void PlaySwitchSound()
    {
        if (fighter?.GetGunInfo() is not { WeaponType: not WeaponType.None } gun)
            return;
        if (weaponSwitchSoundsPath.TryGetValue(gun.AnimationSlot, out var path))
            BattleAudioManager.Instance?.SoundPlay(path, Owner.Position, 1);
    }

    private void bulletsChangeHandler(uint bullets)
    {
        if (fighter is not BattleHero || fighter.GetGunInfo() is not { } gun)
            return;
        var isHalfEmpty = gun.BulletsRemain <= gun.Magazine * 0.5f;
        if (isHalfEmpty && !hasTriggeredExcited)
            PlaySound(soundSetup.excited);
        hasTriggeredExcited = isHalfEmpty;
    }

    [Authored]
    public sealed class SoundInfo
    {
        public AudioClip?[] steps = [];
        public AudioClip?[] injuries = [];

        /// <summary>Metres from one foot to the other at a run.</summary>
        public float stepLength = 1.4f;
        public AudioClip? death, excited, lowStamina, pullTheFuse, throwBomb, startFight;

        /// <summary>Only the local player hears it, at every hit or volley: the impact alone sounds the same on any fighter.</summary>
        public AudioClip? hitTaken;
    }
}
