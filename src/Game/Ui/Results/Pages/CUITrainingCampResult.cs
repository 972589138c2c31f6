using Vyr.Tables;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>The end of a run in the training camp: score, time and targets, then again or back to the lobby.</summary>
public sealed class CUITrainingCampResult() : HudPage(UIType.PopUp, UIMode.DoNothing, UICollider.Normal, "UI_TrainingCampResult")
{
    private Label destroyNumber = null!, timeNumber = null!, scoreNumber = null!;
    private Button closeBtn = null!, onceAgainBtn = null!, returnHallBtn = null!;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        destroyNumber = Child<Label>("DestroyTargetNumberObj/Number");
        timeNumber = Child<Label>("TimeConsumingNumberObj/Number");
        scoreNumber = Child<Label>("ScoreObj/ScoreLabel");
        closeBtn = Child<Button>("CloseBtn");
        onceAgainBtn = Child<Button>("OnceAgainBtn");
        returnHallBtn = Child<Button>("ReturnHallBtn");
        Translate("Bg/TopBg/titleLab", "TrainingCamp_ResultTitle");
        Translate("DestroyTargetNumberObj/Title", "TrainingCamp_ResultDestroyTitle");
        Translate("TimeConsumingNumberObj/Title", "TrainingCamp_ResultTimeTitle");
        Translate("ScoreObj/Title", "TrainingCamp_ResultScoreTitle");
        Translate("OnceAgainBtn/Content", "TrainingCamp_ResultAgain");
        Translate("ReturnHallBtn/Content", "TrainingCamp_ResultReturnHall");
    }

    public override void Active()
    {
        base.Active();
        Listen(closeBtn.Clicked, ReturnHall);
        Listen(returnHallBtn.Clicked, ReturnHall);
        Listen(onceAgainBtn.Clicked, TrainingAgain);
        ShowData();
    }

    public void ShowData()
    {
        if (TrainingCampScene.trainingCampData is not { } run)
            return;
        var time = TimeSpan.FromMilliseconds(run.stopTime - run.startTime);
        scoreNumber.Text = Language.FixedNumber(run.totalScore, 2);
        timeNumber.Text = $"{time.Minutes:D2}:{time.Seconds:D2}.{time.Milliseconds / 10:D2}";
        destroyNumber.Text = $"{run.destroyTargetCount}";
    }

    public void TrainingAgain()
    {
        ClosePage<CUITrainingCampResult>();
        TrainingCampScene.Instance?.TrainingAgain();
    }

    public void ReturnHall() => TrainingCampUnit.Leave();
}
