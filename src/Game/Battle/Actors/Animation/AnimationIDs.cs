namespace Vyr.Battle.Actors;

/// <summary>The hashes of the animator parameters, so that no frame looks one up by name.</summary>
public static class AnimationIDs
{
    public static readonly int RUNNING = Animator.Hash("running");
    public static readonly int TURNNING = Animator.Hash("turning");
    public static readonly int TURN_ANGLE = Animator.Hash("turn_angle");
    public static readonly int TURN_AGAIN = Animator.Hash("turn_again");
    public static readonly int ROLLING = Animator.Hash("rolling");
    public static readonly int ROLLING_SPEED_RATIO = Animator.Hash("rolling_speed_ratio");
    public static readonly int ROTATE_X = Animator.Hash("rotate_x");
    public static readonly int ROTATE_Y = Animator.Hash("rotate_y");
    public static readonly int AIM = Animator.Hash("aim");
    public static readonly int AUTO_FIRING_ON = Animator.Hash("auto_firing_on");
    public static readonly int HURT = Animator.Hash("hurt");
    public static readonly int DEAD = Animator.Hash("dead");
    public static readonly int REBORN = Animator.Hash("reborn");
    public static readonly int FIRE_SPEED = Animator.Hash("fire_speed");
    public static readonly int RELOAD_SPEED_RATIO = Animator.Hash("reload_speed_ratio");
    public static readonly int AIM_SPEED_RATIO = Animator.Hash("aim_speed_ratio");
    public static readonly int AIM_READY = Animator.Hash("aim_ready");
    public static readonly int FIRING = Animator.Hash("firing");
    public static readonly int RELOADING = Animator.Hash("reloading");
    public static readonly int CHANGE_WEAPON = Animator.Hash("change_weapon");
    public static readonly int CAST_SKILL = Animator.Hash("cast_skill");
    public static readonly int THROW = Animator.Hash("throw");
    public static readonly int MELEE_ATTACK = Animator.Hash("melee_attack");
    public static readonly int AUTO_MELEE_ATTACK = Animator.Hash("auto_melee_attack");
    public static readonly int SM_MOVE = Animator.Hash("action_move");
    public static readonly int SM_WEAPON = Animator.Hash("action_weapon");
    public static readonly int SM_ABILITIES = Animator.Hash("action_abilities");
    public static readonly int SM_DEFAULT = Animator.Hash("action_default");
    public static readonly int SM_REACTION = Animator.Hash("action_reaction");
    public static readonly int SM_AIMING = Animator.Hash("action_aiming");
    public static readonly int MOVE_SPEED = Animator.Hash("move_speed");
    public static readonly int ABILITY_SPEED_ONE = Animator.Hash("ability_speed_one");
    public static readonly int ABILITY_SPEED_TWO = Animator.Hash("ability_speed_two");
    public static readonly int ABILITY_SPEED_THREE = Animator.Hash("ability_speed_three");
    public static readonly int ABILITY_SPEED_FOUR = Animator.Hash("ability_speed_four");
    public static readonly int ABILITY_PHASE_TRIGGER = Animator.Hash("phase_trigger");
    public static readonly int ABILITY_MOVE = Animator.Hash("ability_move");

    public static bool initialized { get; private set; }

    /// <summary>The first use of the class computes the hashes; start-up makes that happen before any battle.</summary>
    public static void Initialize() => initialized = true;
}

/// <summary>The values of "action_move".</summary>
public enum E_MovementActionID
{
    stop = 0,
    run = 1,
    run_aiming = 4,
    idle_aiming = 5,
    idle = 6,
}

/// <summary>The values of "action_weapon".</summary>
public enum E_WeaponActionID
{
    stop,
    auto_fire,
    reload,

    /// <summary>A single shot.</summary>
    firing_rifle,
}

/// <summary>The values of "action_abilities".</summary>
public enum E_AbilitiesActionID
{
    stop = 0,
    ability_one = 5,
    ability_two,
    ability_three,
    ability_four,
    ability_break,
    ability_active,
    ability_recover,
    ability_finished,
}
