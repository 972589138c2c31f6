/*
 * Runs the battle page that carries chat, voice, the settings button and the choice of a next
 * hero. Awake looks up the widgets, gives chat and voice the room only when the player has team
 * mates, and subscribes to battle news and the frame update; Hide undoes this once per Awake,
 * guarded by isListening. Settings and hero choice are Lua pages, so their scripts are loaded
 * through Require before a function in them is called by name. Leaving passes through a question
 * and then takes one of two ways out, chosen by fight mode.
 */
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>What a player does in a battle besides fighting: chat, voice, the settings, leaving, and choosing another hero.</summary>
public sealed partial class CUIOperatePanel : CUIPage
{
    /// <summary>Tells the settings that they open over a battle.</summary>
    private const int BattleSettings = 2;

    private static readonly string[] SettingsScripts =
    [
        "Panel/TopbarUI", "Panel/tabhost/TabhostUI", "Panel/systemsetting/NewSystemSettingUI", "Panel/systemsetting/NewBasicSettingPanel",
        "Panel/systemsetting/NewControlSettingPanel", "Panel/systemsetting/NewVoiceSettingPanel",
    ];

    private static readonly string[] HeroChoiceScripts =
    [
        "Panel/warehouse/WarehouseData", "Panel/shop/ShopData", "Panel/roleconfig/RoleDataM", "Panel/roleconfig/HeroAndSkinSelector",
        "Panel/roleconfig/FightReliveChooseUI",
    ];

    private Toggle recordBtn = null!;
    private SceneObject saveRecordBtn = null!;
    private SceneObject lobbyAway = null!;

    /// <summary>Between <see cref="Awake"/> and <see cref="Hide"/>. The platform may still answer afterwards.</summary>
    private bool isListening;

    public CUIOperatePanel() : base(UIType.Fixed, UIMode.DoNothing, UICollider.Normal) => uiPath = "UIs/GamePlayUI/UI_Operate";

    /// <summary>
    /// Reads as null once the page's object is destroyed, so a null test is enough for callers.
    /// </summary>
    public static CUIOperatePanel? instance { get => field is { gameObject.IsDestroyed: false } ? field : null; set; }

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        instance = this;
        // Must precede SetUpVoice: setSpeakerState does nothing while this is false and would
        // leave the speaker button undrawn.
        isListening = true;

        var room = BattleDataMgr.battleRoomData;
        // A missing room fails the pattern too. A TeamIOMode battle outside the guide counts as
        // having a team; an IOMode one hands null to chat and voice, and voice then hides its
        // switches.
        var hasTeam = room is { MapMode: not (BattleMode.IOMode or BattleMode.NewbieMode), FightTypeMode: not FightMode.NewcomerGuide };
        SetUpChat(go, hasTeam ? room : null);
        SetUpVoice(go, hasTeam ? room : null);

        recordBtn = go.Find("recordBtn")!.Get<Toggle>()!;
        saveRecordBtn = go.Find("saveRecordBtn")!;
        recordBtn.Object.SetActive(false);
        saveRecordBtn.SetActive(false);
        UiEvents.Of(recordBtn.Object).Click.Add(recordVideo);
        UiEvents.Of(saveRecordBtn).Click.Add(saveVideo);
        // Despite its object's name, this button opens the settings; the question about leaving is
        // asked by onExitBattle.
        UiEvents.Of(go.Find("ExitBattle/ExitBattleBtn")!).Click.Add(onSettingsClock);
        lobbyAway = go.Find("LobbyAway")!;
        lobbyAway.Find("Text")!.Get<Label>()!.Text = Language.GetValue("LogicServerAway");

        Model.instance().BattleInfo.Add(ShowBattleInfo);
        CUIRoot.instance?.OnUpdate += onUpate;
    }

    public override void Hide()
    {
        if (isListening)
        {
            // Cleared first, so that platform answers arriving during or after the teardown are
            // ignored. A second Hide goes straight to the base call.
            isListening = false;
            Model.instance().BattleInfo.Remove(ShowBattleInfo);
            CUIRoot.instance?.OnUpdate -= onUpate;
            TearDownChat();
            TearDownVoice();
        }
        base.Hide();
    }

    /// <summary>Asks before leaving.</summary>
    public void onExitBattle()
    {
        // A repeated press must not put a second question over an open one.
        if (PopupM.IsBoolDialogShowing())
            return;
        PopupM.ShowBoolDialog("", Language.GetValue("Popup_09"), Language.GetValue("Popup_01"), Language.GetValue("Popup_02"), Leave, null);
    }

    /// <summary>Some brawls let the fallen choose their next hero while they wait.</summary>
    public void ShowBattleInfo(int _num, CountDownType countDownType_)
    {
        // Other countdowns arrive through the same event, and a count of 0 leaves no time to
        // choose.
        if (_num == 0 || countDownType_ != CountDownType.reliveCountDown)
            return;
        if (BattleRoomDataCtrl.instance().Data.BrawlMapConfig?.HeroOnRespawn != E_BrawlHeroRebornType.ManualSelect)
            return;
        Require(HeroChoiceScripts);
        var heroId = BattleDataMgr.GetBattleHero()?.configData?.Id ?? 0;
        GameRoot.luaScriptMgr?.CallLuaFunction("FightReliveChooseUI.ShowFrame", CUIRoot.instance?.popupRoot, _num, heroId);
    }

    // This page records nothing; scripts ask before they offer it.
    public bool isSupportRec() => false;
    public void startRecScreen() { }
    public void stopRecScreen() { }
    public void showRecData() { }

    private static void Leave()
    {
        // Without battle data, in mode None and in the guide, the main scene is loaded directly.
        // Other fights leave through the battle scene, and nothing happens if there is none.
        if (BattleDataMgr.battleRoomData?.FightTypeMode is null or FightMode.None or FightMode.NewcomerGuide)
            NScene.Load<MainScene>();
        else
            BattleScene.instance?.Leave();
    }

    private static void Require(string[] scripts)
    {
        foreach (var script in scripts)
            LuaClient.GetMainState()?.Require(script);
    }

    private static void onSettingsClock(SceneObject go) => OpenSettings();

    /// <summary>The training camp opens the same page.</summary>
    internal static void OpenSettings()
    {
        // The function called below is looked up by name, so the scripts that define it have to be
        // loaded by then.
        Require(SettingsScripts);
        GameRoot.luaScriptMgr?.CallLuaFunction("NewSystemSettingUI.ShowFrame", CUIRoot.instance?.popupRoot, BattleSettings);
    }

    private void recordVideo(SceneObject go)
    {
        Log.Write(recordBtn.Value ? "StartRecord!" : "StopRecord!");
        if (!recordBtn.Value)
            saveRecordBtn.SetActive(true);
    }

    private static void saveVideo(SceneObject go) => Log.Write("SaveRecord!");
}
