using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Tables;
using static Vyr.Battle.Flow.ResBattleUIEffectConst;

namespace Vyr.Ui;

// The bar that fills while the local player plants or defuses, and the banner that tells what became of the bomb.
public abstract partial class BattleInfoPage
{
    private const float BombBannerSeconds = 2;
    private const string puttingIcon = "Main_icon_roombombput", diggingIcon = "Main_icon_roombombdig";
    private const string putImg = "Main_bg_c4put", digImg = "Main_bg_c4dig", explodedImg = "Main_bg_c4exploded";

    private SceneObject roomBombObj = null!, roomBombProcessStatus = null!, roomBombProcessThumb = null!;
    private Sprite roomBombStatus = null!, roomBombIcon = null!;
    private Label roomBombProcessInfo = null!;
    private ProgressBar roomBombProcessSiler = null!;
    private bool isBombBarRunning;
    private float bombBarSeconds, bombBarTotalSeconds, roombombStatusTime;

    public void ShowRoomBombProcess(RoomBombData? roomBombData)
    {
        if (roomBombData is not { } bomb)
            return;
        isBombBarRunning = false;
        roomBombProcessSiler.Value = 0;
        roomBombObj.SetActive(true);
        roomBombProcessSiler.Object.SetActive(false);
        StopAllRoomBombEffectUI();

        var isLocal = bomb.Owner is { } owner && owner.campId == LocalHero?.campId && HudRoom.IsLocalPlayer(owner.fightId);
        switch (bomb.Status, bomb.OperateStatus)
        {
            case (E_RoomBombStatus.Equip, E_Operate.PutEnter) when isLocal:
                StartBombBar(isDefusing: false, bomb.CurrentPutBombTime, bomb.PutRoomBombTime);
                break;
            case (E_RoomBombStatus.Put, E_Operate.DigEnter) when isLocal:
                StartBombBar(isDefusing: true, bomb.CurrentDigBombTime, bomb.DigRoomBombTime);
                break;
            case (E_RoomBombStatus.Put, E_Operate.Init):
                ShowBombBanner(putImg, "CUIBattleInfo_BombPlanted");
                break;
            case (E_RoomBombStatus.Exploded, _):
                ShowBombBanner(explodedImg, "CUIBattleInfo_BombExploded");
                break;
            case (E_RoomBombStatus.Failure, _):
                ShowBombBanner(digImg, "CUIBattleInfo_BombDefused");
                break;
        }
    }

    protected void StepBombBar()
    {
        if (!isBombBarRunning)
            return;
        bombBarSeconds += Clock.FrameTime;
        roomBombProcessSiler.Value = bombBarSeconds / bombBarTotalSeconds;
        isBombBarRunning = bombBarSeconds <= bombBarTotalSeconds;
        if (isBombBarRunning)
            BattleUIEffectManager.Play(BattleUIEffectEnum.TimeC4, roomBombProcessThumb);
        else
            StopAllRoomBombEffectUI();
    }

    protected void StepBombBanner()
    {
        if (roombombStatusTime > 0 && (roombombStatusTime -= Clock.FrameTime) <= 0)
            roomBombStatus.Object.SetActive(false);
    }

    private void FindBombWidgets()
    {
        const string bar = "RoomBombMode/RoomBombProcess";
        roomBombObj = Child("RoomBombMode");
        roomBombStatus = Child<Sprite>("RoomBombMode/RoomBombStatus");
        roomBombProcessSiler = Child<ProgressBar>(bar);
        roomBombProcessInfo = Child<Label>(bar + "/Info");
        roomBombIcon = Child<Sprite>(bar + "/RoomBombIcon");
        roomBombProcessStatus = Child(bar + "/RoomBombStatus");
        roomBombProcessThumb = Child(bar + "/RoomBombProcessThumb");
    }

    private void StartBombBar(bool isDefusing, float doneSeconds, float totalSeconds)
    {
        roomBombProcessSiler.Object.SetActive(true);
        roomBombProcessInfo.Text = Language.GetValue(isDefusing ? "CUIBattleInfo_DigRoomBombStr" : "CUIBattleInfo_PutRoomBombStr");
        roomBombIcon.SpriteName = isDefusing ? diggingIcon : puttingIcon;
        roomBombProcessStatus.SetActive(isDefusing);
        bombBarSeconds = doneSeconds;
        bombBarTotalSeconds = totalSeconds;
        isBombBarRunning = true;
        BattleUIEffectManager.Play(isDefusing ? BattleUIEffectEnum.CleanUpC4 : BattleUIEffectEnum.DangerC4, roomBombIcon.Object);
    }

    // The words are a label on the banner, not part of its picture, so that they are translated.
    private void ShowBombBanner(string sprite, string textKey)
    {
        roomBombStatus.SpriteName = sprite;
        roomBombStatus.Object.Find("Text")?.Get<Label>()?.Text = Language.GetValue(textKey);
        roomBombStatus.Object.SetActive(true);
        roombombStatusTime = BombBannerSeconds;
        ShowRoomBombStatusEffecct();
    }

    private void ShowRoomBombStatusEffecct() => BattleUIEffectManager.Play(BattleUIEffectEnum.TextC4, roomBombStatus.Object);

    private static void StopAllRoomBombEffectUI()
    {
        BattleUIEffectManager.Stop(BattleUIEffectEnum.TimeC4);
        BattleUIEffectManager.Stop(BattleUIEffectEnum.DangerC4);
        BattleUIEffectManager.Stop(BattleUIEffectEnum.CleanUpC4);
        BattleUIEffectManager.Stop(BattleUIEffectEnum.TextC4);
    }
}
