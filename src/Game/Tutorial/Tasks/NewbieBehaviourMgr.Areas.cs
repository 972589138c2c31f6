using Vyr.Battle.Map;
using Vyr.Tables;
using static Engine.BehaviourTree;
using static Vyr.Tutorial.NewbieBattleDataMgr;

namespace Vyr.Tutorial;

// The lesson on capturing, and the score page. "Min" is the small, temporary area; "Max" the large, fixed one.
public sealed partial class NewbieBehaviourMgr
{
    // Progress a second.
    private const float TempFillRate = 15, FixedFillRate = 8;

    // The progress beyond which an area is taken, and at which the fixed one stops filling.
    private const float TempTaken = ModeResourcemodeVo.TemporaryAreaPoints, FixedTaken = 30, FixedFull = 50;

    private const float AreaStepSeconds = 1;

    private bool isMinResourceStart;
    private bool isMaxResourceStart;
    private float minProcess;
    private float maxProcess;

    /// <summary>Real time of the last step, or of the last entry into an area.</summary>
    private float lastResourceTime;

    private float SecondsSinceAreaStep => Clock.RealTime - lastResourceTime;

    /// <summary>Follows the present hero into and out of the areas.</summary>
    [TreeTask]
    public void ListenAction()
    {
        areaListeners.Clear();
        areaListeners.Add(Hero.AgentHumanCtrl!.OnTriggerEnterTrigger, TriggerEnter);
        areaListeners.Add(Hero.AgentHumanCtrl.OnTriggerLeaveTrigger, TriggerExit);
        Succeed();
    }

    [TreeTask]
    public void RemoveListenAction()
    {
        areaListeners.Clear();
        Succeed();
    }

    public void TriggerEnter(MapEntityCtrl entity)
    {
        if (entity is not OccupyAreaCtrl { AreaData: { } area })
            return;
        lastResourceTime = Clock.RealTime;
        if (area.IsTemporary)
            isMinResourceStart = true;
        else
            isMaxResourceStart = maxProcess < FixedFull;
    }

    public void TriggerExit(MapEntityCtrl entity)
    {
        if (entity is not OccupyAreaCtrl { AreaData: { } area })
            return;
        if (area.IsTemporary)
            isMinResourceStart = false;
        else
            isMaxResourceStart = false;
    }

    [TreeTask]
    public void InitOccupyArea()
    {
        Tutorial.InitOccupyArea();
        minProcess = maxProcess = 0;
        Succeed();
    }

    [TreeTask]
    public void InitTempArea()
    {
        Tutorial.InitTempOccupy();
        Succeed();
    }

    [TreeTask]
    public void InitFixedArea()
    {
        Tutorial.InitFixedOccupy();
        Succeed();
    }

    [TreeTask] public bool CheckMinResourceStart() => isMinResourceStart;
    [TreeTask] public bool CheckMaxResourceStart() => isMaxResourceStart &= maxProcess < FixedFull;

    [TreeTask]
    public void SetMinResourceStart(bool value)
    {
        if (value)
            Fill(TempAreaId, ref minProcess, TempFillRate, TempTaken);
        Succeed();
    }

    [TreeTask]
    public void SetMaxResourceStart(bool value)
    {
        if (value)
            Fill(FixedAreaId, ref maxProcess, FixedFillRate, FixedFull);
        Succeed();
    }

    /// <summary>Waits for the next payout of the fixed area.</summary>
    [TreeTask]
    public void UpdateFixedAreaPoints()
    {
        if (maxProcess <= FixedTaken || SecondsSinceAreaStep <= AreaStepSeconds)
            return;
        Tutorial.UpdateFixedAreaPoints();
        lastResourceTime = Clock.RealTime;
        Succeed();
    }

    /// <summary>Waits until the area at that entity is taken.</summary>
    [TreeTask]
    public void CheckResourceOver(int fixedId)
    {
        SucceedIf(fixedId == FixedAreaEntityId && maxProcess > FixedTaken);
        if (fixedId != TempAreaEntityId || minProcess <= TempTaken)
            return;
        isMinResourceStart = false;
        Tutorial.UpdateTempAreaProcess(TempAreaId);
        Succeed();
    }

    [TreeTask] public void ShowScoreObj(bool value) => Reveal(Tutorial.ShowScoreObj, value);
    [TreeTask] public void ShowRoundObj(bool value) => Reveal(Tutorial.ShowScoreRoundObj, value);
    [TreeTask] public void ShowResourceScoreObj(bool value) => Reveal(Tutorial.ShowResourceObj, value);

    private static void Reveal(Signal<bool> part, bool isShown)
    {
        part.Raise(isShown);
        Succeed();
    }

    private void Fill(uint areaId, ref float progress, float rate, float full)
    {
        if (SecondsSinceAreaStep <= AreaStepSeconds)
            return;
        progress += SecondsSinceAreaStep * rate;
        Tutorial.UpdateOccupyAreaProcess(areaId, Math.Min(progress, full));
        lastResourceTime = Clock.RealTime;
    }
}
