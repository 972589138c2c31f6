using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>
/// What a shot shows where it strikes or passes. A value, so that a delayed effect survives changes to the gun's launch record.
/// </summary>
internal readonly struct ShotEffects(ProjectileSettings settings, Agent? shooter)
{
    private readonly int hit = settings.hitPerformance;
    private readonly int pass = settings.projectilePassPerformance;
    private readonly int character = settings.projectilePassCharacterPerformance;
    private readonly E_ProjectileType type = settings.projectileType;
    private readonly bool isOwner = shooter.OrNull() is { IsOwner: true };

    /// <summary>A fighter that is struck gets the shot's character effect; anything else gets the impact at the hit point.</summary>
    public void ShowImpact(SceneObject struck, Vector3 point, Vector3 normal)
    {
        if (character > 0 && struck.GetInParents<AgentHuman>() is { } fighter)
            ShowOn(fighter);
        else
            BattleFXMgr.Instance?.RaycastHit(struck, point, normal, 0, 0, type, hit);
    }

    public void ShowPass(SceneObject? struck, Vector3 point)
    {
        if (pass < 1)
            return;
        if (struck.OrNull()?.GetInParents<AgentHuman>() is { } fighter)
            ShowOn(fighter);
        else
            PrefabHelper.instance.CastPerformanceEffect(pass, point, isOwner);
    }

    private void ShowOn(AgentHuman fighter)
    {
        PrefabHelper.instance.CastEffectOnAgent(fighter, character);
        // The local player's hit confirmation: the audio manager merges both requests, and the louder one wins.
        if (isOwner && character > 0 && PrefabHelper.Performance(character) is { } row)
            PrefabHelper.PlaySound(row, fighter.Position, 1, fighter.Object);
    }
}
