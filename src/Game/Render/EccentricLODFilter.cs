using Vyr.App;

namespace Vyr.Rendering;

/// <summary>The LOD filter of a pooled effect: it applies its tier at every play, and shows the local player's effects in full.</summary>
public class EccentricLODFilter : LODFilter
{
    /// <summary>Whether the effect has finished playing.</summary>
    public virtual bool IsOver => true;

    /// <summary>The tier waits for <see cref="SetLOD"/>.</summary>
    protected override void WhenStarted() { }

    /// <summary>Sets every list, because a pooled effect keeps what its last play switched.</summary>
    public virtual void SetLOD(bool isOwner)
    {
        var tier = isOwner ? E_FXQuality.High : GameSettings.FXQuality;
        if (tier is < E_FXQuality.Low or > E_FXQuality.High)
            return;
        Switch(advGOList, tier == E_FXQuality.High);
        Switch(midGOList, tier != E_FXQuality.Low);
        Switch(midOnlyGOList, tier == E_FXQuality.Medium);
        Switch(basOnlyGOList, tier == E_FXQuality.Low);
        foreach (var part in randomGOList)
        {
            part.OrNull()?.SetActive(tier switch
            {
                E_FXQuality.Low => OneInThree(),
                E_FXQuality.Medium => !OneInThree(),
                _ => true,
            });
        }

        static bool OneInThree() => Rand.Cosmetic.Range(1, 100) % 3 == 0;
    }

    /// <summary>The effect's pool calls this every frame while it plays.</summary>
    public virtual void Advance(bool isOver) { }
}
