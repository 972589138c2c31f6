using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Flow;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Ui;

// Text chat and quick chat. Both go through the lobby, and a line shows only when it comes back from there.
public sealed partial class CUIOperatePanel
{
    private const string allImg = "UI_Battle_All", teamImg = "UI_Battle_Team";
    private const float QuickChatCooldownSeconds = 5, ChatLineSeconds = 10, CoolingAlpha = 0.35f;

    /// <summary>A room's last packets may arrive after the lobby's line has closed.</summary>
    private const float LastWordsSeconds = 0.2f;

    private Button? teamInfoTipsBtn;
    private SceneObject? teamInfoBtnDisableObj;
    private SceneObject? teamInfoSelectListObj;
    private Widget? quickChatRows;
    private SymbolInput? keyboardInput;
    private Sprite? channelLabel;
    private TextList chatInfoTextList = null!;
    private BattleChatChannelType channelType;

    // Seconds left; 0 while idle.
    private float openTeamInfoBtnCd;
    private float showChatInfoObjTime;

    private float lobbyAwaySeconds;

    public void GetRoomChatMsg(string cmd, JObject? para)
    {
        if (IsRefused(para) || para?["channel"] is not { } channel || para["chatmsg"] is not { } text || para["name"] is not { } sender)
            return;
        var (key, color) = (BattleChatChannelType)channel.AsInt switch
        {
            BattleChatChannelType.All_Channel => ("BattleChat_01", UIColors.RED_STR),
            BattleChatChannelType.OneselfCamp_Channel => ("BattleChat_02", UIColors.BLUE_STR),
            BattleChatChannelType.Watch_Channel => ("BattleChat_03", UIColors.RED_STR),
            _ => (null, UIColors.RED_STR),
        };
        var channelName = key == null ? "" : Language.GetValue(key);
        ShowBattleChatInfo(string.Format(CultureInfo.InvariantCulture, Language.GetValue("BattleChat_04") ?? "",
            color, channelName, PlainLine(sender), UIColors.BattleChatText_STR, PlainLine(text)));
    }

    public void GetRoomFastMsg(string cmd, JObject? para)
    {
        if (IsRefused(para) || para?["msg_id"] is not { } id || para["send_only_id"] is not { } sender)
            return;
        Model.instance().ShowTeamFastCommandTitleWord.Dispatch(id.AsInt, sender.AsString ?? "");
    }

    public void ShowBattleChatInfo(string showTxt_)
    {
        showChatInfoObjTime = ChatLineSeconds;
        chatInfoTextList.Add(showTxt_);
    }

    /// <summary>Another player's text can neither colour the line nor forge a second one.</summary>
    private static string PlainLine(JToken text) => RichText.Escape((text.AsString ?? "").ReplaceLineEndings(" "));

    private static bool IsRefused(JObject? para)
    {
        if (para?["error"] is not { Type: not JTokenType.Null } error)
            return false;
        Log.Write("Get Room Chat info Failed, error: {0}!", error);
        return true;
    }

    /// <param name="room">Null for a battle without team mates.</param>
    private void SetUpChat(SceneObject go, BattleRoomData? room)
    {
        chatInfoTextList = go.Find("ChatInfo/Panel/Content")!.Get<TextList>()!;
        Model.instance().BattleRoundEnd.Add(onBattleRoundEnd);
        MsgM.RegisterDoneHook(Opcode.ROOM_CHATMSG, nameof(CUIOperatePanel), GetRoomChatMsg);
        MsgM.RegisterDoneHook(Opcode.ROOM_FASTMSGCMD, nameof(CUIOperatePanel), GetRoomFastMsg);

        var group = go.Find("TeamInfoTips")!;
        var commands = room == null ? null : FastCommandCfgMgr.instance.GetFastCommandModeData((int)room.MapMode);
        group.SetActive(commands != null);
        if (commands == null)
            return;

        teamInfoTipsBtn = group.Find("TeamInfoBtn")!.Get<Button>()!;
        teamInfoBtnDisableObj = group.Find("BtnDisable")!;
        teamInfoSelectListObj = group.Find("TeamInfoSelectListPanel")!;
        UiEvents.Of(teamInfoTipsBtn.Object).Click.Add(onClickTeamInfoTips);
        UiEvents.Of(teamInfoSelectListObj).Click.Add(onCloseTeamInfoSelectList);

        keyboardInput = teamInfoSelectListObj.Find("ChatBtnPanel/Keyboard/InputPanel/Input")!.Get<SymbolInput>()!;
        keyboardInput.Hint = Language.GetValue("CUIOperatePanel_ChatInputTips") ?? "";
        keyboardInput.Submitted.Add(onKeyboardInputSend);
        SetUpEmojis(keyboardInput, teamInfoSelectListObj.Find("ChatBtnPanel/Emojis")!);

        var channelBtn = teamInfoSelectListObj.Find("ChatBtnPanel/Channel")!;
        channelLabel = channelBtn.Find("ChannelLabel")!.Get<Sprite>()!;
        channelLabel.SpriteName = allImg;
        UiEvents.Of(channelBtn).Click.Add(onChangeChannel);

        var list = teamInfoSelectListObj.Find("TeamInfoSelectList")!;
        var grid = list.Find("Grid")!.Get<Grid>()!;
        quickChatRows = grid.Get<Widget>()!;
        list.Find("Ground")!.Get<Widget>()!.Height += (int)grid.CellHeight * commands.Count;
        foreach (var command in commands)
        {
            var row = GridTools.GetNewItemObj(null, grid.Object, list.Find("Item")!)!;
            row.Find("Label")!.Get<Label>()!.Text = command.FastCommand;
            UiEvents.Of(row).Click.Add(_ => onClickTeamItem(command));
        }
    }

    /// <summary>All that the chat's lines can show.</summary>
    private void SetUpEmojis(SymbolInput input, SceneObject row)
    {
        foreach (var emoji in chatInfoTextList.Get<Label>()!.Font!.Symbols)
        {
            var choice = GridTools.GetNewItemObj(null, row, row.Find("Emoji")!)!;
            choice.Find("Picture")!.Get<Sprite>()!.SpriteName = emoji.Sprite;
            UiEvents.Of(choice).Click.Add(_ =>
            {
                UIAudioManager.Instance?.PlaySound(UIAudioManager.Click);
                input.Append(emoji.Sequence);
                input.isSelected = true;
            });
        }
    }

    private void TearDownChat()
    {
        Model.instance().BattleRoundEnd.Remove(onBattleRoundEnd);
        MsgM.RemoveDoneHook(Opcode.ROOM_CHATMSG, GetRoomChatMsg);
        MsgM.RemoveDoneHook(Opcode.ROOM_FASTMSGCMD, GetRoomFastMsg);
        keyboardInput?.Submitted.Remove(onKeyboardInputSend);
        chatInfoTextList.OrNull()?.Clear();
    }

    private void onChangeChannel(SceneObject go)
    {
        var toAll = channelType != BattleChatChannelType.All_Channel;
        channelType = toAll ? BattleChatChannelType.All_Channel : BattleChatChannelType.OneselfCamp_Channel;
        channelLabel!.SpriteName = toAll ? allImg : teamImg;
        channelLabel.MakePixelPerfect();
        keyboardInput!.isSelected = true;
    }

    private void onKeyboardInputSend(string text)
    {
        if (text == "")
            return;
        NetController.SendPackage(LobbyCommand.RoomChat, null, null, E_SocketChannel.GameLogic, text, (int)channelType);
        keyboardInput!.Value = "";
    }

    private void onClickTeamInfoTips(SceneObject go)
    {
        if (teamInfoSelectListObj!.ActiveSelf)
            return;
        keyboardInput!.Value = "";
        teamInfoSelectListObj.SetActive(true);
    }

    private void onCloseTeamInfoSelectList(SceneObject? go) => teamInfoSelectListObj.OrNull()?.SetActive(false);

    private void onBattleRoundEnd(byte winCamp_) => onCloseTeamInfoSelectList(null);

    private void onClickTeamItem(FastCommandVo command)
    {
        if (openTeamInfoBtnCd > 0)
            return;
        NetController.SendPackage(Opcode.ROOM_FASTMSG, null, null, E_SocketChannel.GameLogic, command.Id);
        onCloseTeamInfo();
    }

    /// <summary>Only the phrases cool down. The list still opens for typing: its key must never leave the letters to the fighter.</summary>
    private void onCloseTeamInfo()
    {
        onCloseTeamInfoSelectList(null);
        openTeamInfoBtnCd = QuickChatCooldownSeconds;
        ShowQuickChatCooling(true);
    }

    private void ShowQuickChatCooling(bool isCooling)
    {
        teamInfoBtnDisableObj!.SetActive(isCooling);
        quickChatRows!.Alpha = isCooling ? CoolingAlpha : 1;
    }

    private void onUpate()
    {
        ShowLobbyAway();
        if (RunsOut(ref openTeamInfoBtnCd))
            ShowQuickChatCooling(false);
        if (RunsOut(ref showChatInfoObjTime))
            chatInfoTextList.Clear();
    }

    /// <summary>When the game that runs the servers ends, the room falls silent with the lobby, and no battle goes on.</summary>
    private void ShowLobbyAway()
    {
        lobbyAwaySeconds = NetController.Instance is { isConnected: false } ? lobbyAwaySeconds + Clock.FrameTime : 0;
        var heardSince = lobbyAwaySeconds - RakNetManager.Silence / 1000f;
        lobbyAway.SetActive(RakNetManager.instance.connectedStatus && heardSince > LastWordsSeconds);
    }

    private static bool RunsOut(ref float seconds)
    {
        if (seconds == 0)
            return false;
        seconds = Math.Max(seconds - Clock.FrameTime, 0);
        return seconds == 0;
    }
}
