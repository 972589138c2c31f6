// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Vyr.App;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A row of a result page. It is filled again only when it gets other data.</summary>
public abstract class ResultRow<TData> : Component where TData : class
{
    private TData? data_;

    public TData? data
    {
        get => data_;
        set
        {
            if (ReferenceEquals(data_, value))
                return;
            data_ = value;
            if (value != null)
                commitData(value);
        }
    }

    protected abstract void commitData(TData data);

    /// <summary>The first three places get a badge, the others their number.</summary>
    protected static void ShowPlace(int place, SceneObject badgeObj, Sprite badge, SceneObject numberObj, Label number)
    {
        var medal = RankRender.MedalOf(place);
        badgeObj.SetActive(medal != null);
        numberObj.SetActive(medal == null);
        number.Text = $"{place}";
        if (medal == null)
            return;
        badge.SpriteName = medal;
        badge.MakePixelPerfect();
    }
}

/// <summary>A row that shows one player, with a button that offers friendship.</summary>
public abstract class ResultPlayerRow<TData> : ResultRow<TData> where TData : class
{
    public SceneObject addFriendObj = null!;

    private PlayerRenderData? player;

    public void AddFriend(SceneObject go)
    {
        if (player == null)
            return;
        var id = player.friendOnlyId;
        if (player.IsRobot && player.CheckIsMatchRobot())
        {
            GameRoot.luaScriptMgr?.CallLuaFunction("PromptBox.ShowMessage", Language.GetValue("FriendUI_36"));
        }
        else if (player.CheckIsBlackListFriend())
        {
            NetController.SendPackage(LobbyCommand.UnDeFriend, id);
            NetController.SendPackage(LobbyCommand.ApplyFriend, id, "");
        }
        else if (player.CheckIsApplyFriend())
        {
            NetController.SendPackage(LobbyCommand.ReplyApplyFriend, id, true);
        }
        else
        {
            NetController.SendPackage(LobbyCommand.ApplyFriend, id, "");
        }
        ShowFriendButton(false);
    }

    protected static void Tint(bool isSelf, params ReadOnlySpan<Label> labels)
    {
        foreach (var label in labels)
            label.EffectColor = label.Color = isSelf ? UIColors.ResultLight_COLOR : UIColors.ResultDark_COLOR;
    }

    /// <summary>Head and name come from the battle's statistics. False when those don't know the player.</summary>
    protected bool ShowPlayer(PlayerRenderData shown, Sprite head, Label name)
    {
        player = shown;
        ShowFriendButton(!shown.CheckIsFriendShow());
        if (BattleDataMgr.GetCharacterStats(shown.PlayerOnlyId) is not { } stats)
            return false;
        if (HudText.HeroIcon(stats) is { } icon)
            head.SpriteName = "Head_" + icon;
        name.Text = HudText.Name(stats.playerName);
        return true;
    }

    protected virtual void ShowFriendButton(bool shows) => addFriendObj.SetActive(shows);
}
