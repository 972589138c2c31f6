/*
 * Connects a turret to its logic data and moves it to where the server says. Activate subscribes
 * UpdateServerPos to position changes and Recycle takes the subscription away; in between, a new
 * position is either set at once or reached by the SmoothMove routine, and one glide at most is
 * kept in a field. Aim and fire inputs become actions here, while other inputs go on to the base
 * class. FindParts supplies the weapon and the renderer that other members read, so it has to run
 * before them.
 */
using System.Collections;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>A summoned turret: it follows the target that the server has locked, and fires while its head points there.</summary>
public sealed class AgentTurret : AgentMachine
{
    // A new position nearer than this many metres is taken at once; to a farther one the turret glides.
    private const float GlideDistance = 2;
    private const float GlideMetresPerSecond = 40;

    private Routine? glide;

    public ComponentTurretAnimator turretAnimator { get; set; } = null!;

    public ComponentTurretWeapon weapon { get; set; } = null!;

    public ComponentTurretRenderer? Renderer { get; set; }

    public override Vector3 ChestPosition => Position + Mathx.Up;

    protected override ComponentRootRenderer? Body => Renderer;

    protected override int max_frame => int.MaxValue;

    public float GetAttackRange() => weapon.weaponData?.Range ?? 0;

    /// <summary>
    /// Null, a destroyed agent and a member of the same camp are no enemies.
    /// </summary>
    public override bool IsEnemy(Agent? target) => target is { IsDestroyed: false } && target.Camp != Camp;

    public override void SetSemivisible(bool on) => Renderer?.SetSemivisible(on);

    /// <summary>
    /// A turret without logic data gets the enemy colour, because the pattern needs data that says
    /// otherwise.
    /// </summary>
    public override Color GetRimColor() => GetLogicData() is { IsEnemy: false } ? TEAMMATE_SEE_THROUGH : ENEMY_SEE_THROUGH;

    public override void Activate()
    {
        base.Activate();
        GetLogicData()?.PosChangeTrigger.Add(UpdateServerPos);
    }

    public override void Recycle()
    {
        // Recycling undoes Activate: a glide left running would go on writing the position, and a
        // handler left behind would be there twice after the next Activate.
        StopRoutine(glide);
        GetLogicData()?.PosChangeTrigger.Remove(UpdateServerPos);
        base.Recycle();
    }

    public override void ExecuteInput(ServerCharacterInput input)
    {
        if (input.actionId == CHARACTER_ACTION.ACTION_AIM)
            AddAim(Utils.toVec3(input.speedVec));
        else if (input.actionId == CHARACTER_ACTION.ACTION_FIREDOWN)
            AddAutoFire(Utils.toVec3(input.speedVec));
        else
            base.ExecuteInput(input);
    }

    /// <summary>A newer position ends an older glide, which would otherwise finish at a stale place.</summary>
    public void UpdateServerPos(Vector3 serverPos)
    {
        StopRoutine(glide);
        var distance = Vector3.Distance(Position, serverPos);
        // A step of 1.5 m is set directly; 8 m glides for 8 / 40 = 0.2 s. Exactly 2 m already
        // glides, for 0.05 s.
        if (distance < GlideDistance)
            Object.Position = serverPos;
        else
            glide = StartRoutine(SmoothMove(serverPos, distance / GlideMetresPerSecond));
    }

    public IEnumerator SmoothMove(Vector3 serverPos, float time)
    {
        var start = Position;
        // Counting starts at one frame's time, so the first pass already moves. A glide shorter
        // than a frame skips the loop and lands at once.
        for (var elapsed = Clock.FrameTime; elapsed < time; elapsed += Clock.FrameTime)
        {
            Object.Position = Mathx.Lerp(start, serverPos, elapsed / time);
            yield return null;
        }
        // The loop ends short of the goal: 0.05 s at 0.02 s a frame gives shares of 0.4 and 0.8,
        // and this line covers the rest.
        Object.Position = serverPos;
    }

    public override void ShowBrushEffect() => Perform(GetLogicData()?.CurrentNpcSkinConfig?.BrushPerformance);

    public override void ShowDeathEffect() => Perform(GetLogicData()?.CurrentNpcSkinConfig?.DiePerformance);

    protected override void FindParts()
    {
        AgentHeight = Get<BoxCollider>()?.Size.Y ?? 0;
        Renderer = Get<ComponentTurretRenderer>();
        turretAnimator = Object.GetOrAdd<ComponentTurretAnimator>();
        HealthComponent = IBattleScreen.Current.AddHealthBar(Object);
        weapon = Object.GetOrAdd<ComponentTurretWeapon>();
    }
}
