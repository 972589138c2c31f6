using System.Globalization;
using Vyr.Battle.Map;
using Vyr.Tables;
using Vyr.Ui;
using static Vyr.Tutorial.TrainingCampData;

namespace Vyr.Tutorial;

public sealed partial class TrainingCampTaskManager
{
    /// <summary>Five waves of one size and one time limit. When a wave is cleared or out of time, the next follows at once.</summary>
    public abstract class Round(TrainingCampTaskManager camp) : AIState
    {
        /// <summary>A wave's time limit, in milliseconds.</summary>
        private uint refreshTime;

        private uint refreshTargetCount;

        /// <summary>Waves begun in this round; one more than there are ends it.</summary>
        private uint refreshCount;

        /// <summary>The wave's number within the run.</summary>
        private uint roundCount;

        private double startTime;

        /// <summary>A wave is up.</summary>
        private bool isStart;

        protected TrainingCampTaskManager Camp => camp;

        protected static TrainingCampData Record => TrainingCampScene.trainingCampData ??= new();

        public override void OnEnter()
        {
            var isMediumCamp = camp.curTrainingCamp == (int)TrainingCampType.medium;
            refreshTime = OwnEntry(isMediumCamp ? GlobalVarCfgMgr.NoviceTrainingRefreshNTime : GlobalVarCfgMgr.NoviceTrainingRefreshLTime);
            refreshTargetCount =
                OwnEntry(isMediumCamp ? GlobalVarCfgMgr.NoviceTrainingRefreshNNumber : GlobalVarCfgMgr.NoviceTrainingRefreshLNumber);
            refreshCount = 0;
            roundCount = (uint)ID * totalRefreshCount;
        }

        public override void OnUpdate()
        {
            var leftMs = refreshTime - (NowMs - startTime);
            if (!isStart)
            {
                ShowTarget();
            }
            else if (Targets.IsTargetClear())
            {
                isStart = false;
                // The last hit may fall into a frame that ends after the limit.
                OffsetTimeScore((float)Math.Max(leftMs, 0));
                ShowTarget();
            }
            else if (leftMs < 0)
            {
                isStart = false;
                Targets.DestroyTarget();
            }
        }

        public override bool CheckCondition()
        {
            if (refreshCount <= totalRefreshCount)
                return false;
            targetStateID = ID + 1;
            return true;
        }

        public override void OnEntityHit(SceneObject invoker, MapEntityCtrl entity)
        {
            if (!HitMark(entity))
                return;
            Record.CalcTrainingScore(GlobalVarCfgMgr.NoviceTrainingPointsNumber);
            Record.CalcDestroyTargetCount();
            camp.DestroyCount.Raise(Record.destroyTargetCount);
        }

        /// <param name="offsetTime">Milliseconds that the wave had left.</param>
        private static void OffsetTimeScore(float offsetTime) =>
            Record.CalcTrainingScore(GlobalVarCfgMgr.NoviceTrainingPointsTime * offsetTime / 1000);

        /// <summary>This round's figure in a list with commas; a list that is too short repeats its last.</summary>
        private uint OwnEntry(string list)
        {
            var entries = list.Split(',');
            return uint.Parse(entries[Math.Min(ID, entries.Length - 1)], CultureInfo.InvariantCulture);
        }

        private void ShowTarget()
        {
            if (++refreshCount > totalRefreshCount)
                return;
            startTime = NowMs;
            if (roundCount == 0)
            {
                // The result shows what the stopwatch showed, without the wait at the dialog.
                Record.startTime = startTime;
                camp.Start.Raise(true);
            }
            camp.RoundCount.Raise(++roundCount);
            Targets.ShowTarget(refreshTargetCount);
            isStart = true;
        }
    }

    /// <summary>Opens a new record, and holds its first wave until the player is ready.</summary>
    public sealed class Round1(TrainingCampTaskManager camp) : Round(camp)
    {
        public override void OnEnter()
        {
            base.OnEnter();
            ShowText(Camp.isGuide ? AfterPracticeText : WelcomeBackText);
            Record.InitData();
            CUIPage.ShowPage<CUITrainingCampInfo>();
            Camp.RoundCount.Raise(0);
        }

        public override void OnUpdate()
        {
            if (IsDialogDismissed)
                base.OnUpdate();
        }
    }

    public sealed class Round2(TrainingCampTaskManager camp) : Round(camp);

    public sealed class Round3(TrainingCampTaskManager camp) : Round(camp);

    public sealed class Round4(TrainingCampTaskManager camp) : Round(camp);

    /// <summary>Shows the result, and lasts until the player restarts or leaves.</summary>
    public sealed class RoundOver(TrainingCampTaskManager camp) : Round(camp)
    {
        public override void OnEnter()
        {
            TrainingCampScene.Instance!.CloseAllPage();
            Record.stopTime = NowMs;
            CUIPage.ShowPage<CUITrainingCampResult>();
        }

        /// <summary>No more waves.</summary>
        public override void OnUpdate() { }
    }
}
