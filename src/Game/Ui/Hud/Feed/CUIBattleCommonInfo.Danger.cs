namespace Vyr.Ui;

// The screen's sides glow red while the player has little health left: in a fight nobody watches the bar.
public sealed partial class CUIBattleCommonInfo
{
    /// <summary>The share of health at which the bar turns red too.</summary>
    private const float DangerShare = 0.3f;

    private const float LeastGlow = 0.4f, BeatsPerSecond = 1.5f;

    private Panel dangerGlow = null!;

    private void FindDangerWidgets() => dangerGlow = Child<Panel>("Danger");

    private void StepDanger()
    {
        var share = LocalHero is { IsDead: false, CHp: > 0 } hero ? (float)hero.health / hero.CHp : 1;
        dangerGlow.Object.SetActive(share < DangerShare);
        if (share >= DangerShare)
            return;
        var beat = 0.8f + 0.2f * MathF.Cos(Clock.GameTime * BeatsPerSecond * MathF.Tau);
        dangerGlow.Alpha = Mathx.Lerp(1, LeastGlow, share / DangerShare) * beat;
    }
}
