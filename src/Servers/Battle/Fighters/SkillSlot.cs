using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// A skill that a fighter can cast, with its cooldown. One time serves charges and plain cooldowns: when all charges are back.
/// </summary>
/// <param name="steps">The skill's id, followed by the further steps of its combo.</param>
internal sealed class SkillSlot(int[] steps, SkillVo row, E_HeroSkillPos button)
{
    public int SkillId => steps[0];
    public IReadOnlyList<int> Steps => steps;
    public E_HeroSkillPos Button => button;

    /// <summary>The first step's row at the present level.</summary>
    public SkillVo Row { get; set; } = row;

    /// <summary>The grenade that it throws; 0 for other skills.</summary>
    public int ItemId { get; init; }
    public int ItemCount { get; set; }

    public int FullAtMs { get; set; }

    /// <summary>The combo's next step, from 0, until <see cref="ComboEndsAtMs"/>.</summary>
    public int NextStep { get; private set; }
    public int ComboEndsAtMs { get; private set; }

    public int MaxCharges => Math.Max(Row.Charge, 1);

    public bool IsReady(int nowMs) => FullAtMs - nowMs <= (MaxCharges - 1) * Row.CdTime;

    public bool IsInCombo(int nowMs) => NextStep > 0 && nowMs <= ComboEndsAtMs;

    /// <summary>Each cooldown's worth of it is one charge.</summary>
    public int SavedMs(int nowMs) => Math.Max(MaxCharges * Row.CdTime - Math.Max(FullAtMs - nowMs, 0), 0);

    /// <summary>Starts the cooldown. A combo's begins at its last step, or when the time for the next step runs out.</summary>
    public void Spend(SkillVo step, int nowMs)
    {
        if (steps.Length == 1)
        {
            FullAtMs = Math.Max(FullAtMs, nowMs) + Row.CdTime;
            return;
        }
        NextStep = step.GroupStep % steps.Length;
        ComboEndsAtMs = NextStep > 0 ? nowMs + step.NextTime : nowMs;
        FullAtMs = ComboEndsAtMs + Row.CdTime;
    }

    /// <summary>As on the client, what was saved stays, so a shorter cooldown also shortens the running one. A combo ends.</summary>
    public void Rise(SkillVo row, int nowMs)
    {
        BreakCombo(nowMs);
        FullAtMs -= MaxCharges * (Row.CdTime - row.CdTime);
        Row = row;
    }

    public void BreakCombo(int nowMs)
    {
        if (IsInCombo(nowMs))
            FullAtMs = nowMs + Row.CdTime;
        NextStep = 0;
    }

    public void Reset()
    {
        FullAtMs = 0;
        NextStep = 0;
    }
}
