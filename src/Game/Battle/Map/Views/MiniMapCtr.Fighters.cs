using Vyr.Battle.Actors;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>Which fighters the mini map shows, the arrows on its border, and the mark on a team mate who sends a quick chat.</summary>
public sealed partial class MiniMapCtr
{
    private const string mapFriendArrow = "Main_icon_mapfriendarrow";
    private const string mapEnemyArrow = "Main_icon_mapenemyarrow";
    private const string FastCommandArrow = "Main_icon_mapfastcommandarrow";
    private const float FastCommandSeconds = 2;

    /// <summary>Border arrows stand half of this inside the panel's edge.</summary>
    private const float mapLerp = 25;

    // The margins between the panel's edge and the part of it in which enemies show.
    private const float ViewMarginLeft = 40, ViewMarginRight = 45, ViewMarginVertical = 30;

    /// <summary>The inactive original of a border arrow.</summary>
    public SceneObject allarrowItem = null!;

    /// <summary>The local player's own quick-chat mark.</summary>
    public SceneObject fastCommandState = null!;

    /// <summary>The whole panel.</summary>
    private Rect m_MinMapRect;

    /// <summary>The part of it in which enemies show.</summary>
    private Rect m_ViewRect;

    /// <summary>The local hero is scouting, and sees every enemy.</summary>
    private bool isBuff;

    private string? senderFightId;
    private float stateShowTime;

    /// <summary>Degrees, counter-clockwise, that turn an arrow which points up along the way between two points.</summary>
    public static float TwoPointAngles(Vector3 from, Vector3 to) => MathF.Atan2(from.X - to.X, to.Y - from.Y) * Mathx.Rad2Deg;

    public void SetBuffStatus(bool on) => isBuff = on;

    public void ShowPlayerFastCommandState(int commandId, string fightId)
    {
        if (senderFightId != null)
            ChangeFastCommandSenderState(false, senderFightId);
        senderFightId = fightId;
        stateShowTime = 0;
    }

    protected override bool ShowFighter(BattleCharacterBase fighter, FighterMarkers markers)
    {
        var place = markers.Dot.LocalPosition;
        var onMap = new Vector2(place.X, place.Y);
        var isRevealed = isBuff || Map.PlayerBuffs.ContainsKey(fighter.fightId);
        var isHidden = fighter.agent is { IsInHideZone: true, IsExposed: false }
            || (fighter.IsEnemy && (fighter.IsInvisible || !m_ViewRect.Contains(onMap)));
        var isPlaceKnown = isRevealed || !isHidden;
        markers.Dot.SetActive(isPlaceKnown && !fighter.IsDead);

        var isLongDead = fighter.IsDead && markers.SecondsDead >= GlobalVarCfgMgr.TEAM_DEAD_TIME / 1000;
        var needsArrow = !m_MinMapRect.Contains(onMap) && (isRevealed || !fighter.IsEnemy) && !isLongDead;
        ShowBorderArrow(markers, needsArrow, fighter.fightId == senderFightId);
        return isPlaceKnown;
    }

    private void MeasurePanel(Vector2 size)
    {
        m_MinMapRect = new(-size.X / 2, -size.Y / 2, size.X, size.Y);
        var viewSize = size - new Vector2(ViewMarginLeft + ViewMarginRight, 2 * ViewMarginVertical);
        m_ViewRect = new(m_MinMapRect.X + ViewMarginLeft, m_MinMapRect.Y + ViewMarginVertical, viewSize.X, viewSize.Y);
    }

    private void ShowBorderArrow(FighterMarkers markers, bool show, bool isSender)
    {
        var arrow = markers.BorderArrow ??= NewMarker(allarrowItem).Get<Sprite>()!;
        arrow.Object.SetActive(show);
        if (!show)
            return;
        var place = markers.Dot.LocalPosition;
        var leavesSideways = Math.Abs(place.Y) * m_MinMapRect.Width < Math.Abs(place.X) * m_MinMapRect.Height;
        var scale = leavesSideways
            ? (m_MinMapRect.Width - mapLerp) / Math.Abs(place.X)
            : (m_MinMapRect.Height - mapLerp) / Math.Abs(place.Y);
        arrow.Object.LocalPosition = place * scale / 2;
        arrow.Object.LocalEuler = new(0, 0, TwoPointAngles(Vector3.Zero, place));
        arrow.SpriteName = markers.IsEnemy ? mapEnemyArrow : isSender ? FastCommandArrow : mapFriendArrow;
    }

    private void _UpdateFastCommandSenderState()
    {
        if (senderFightId == null)
            return;
        stateShowTime += Clock.FrameTime;
        var isShown = stateShowTime < FastCommandSeconds;
        ChangeFastCommandSenderState(isShown, senderFightId);
        if (!isShown)
            senderFightId = null;
    }

    private void ChangeFastCommandSenderState(bool show, string fightId)
    {
        if (fightId == Model.instance().player?.fightId)
            fastCommandState.SetActive(show);
        else
            otherPlayerList.GetValueOrDefault(fightId)?.Dot.Find("FastCommandState")?.SetActive(show);
    }
}
