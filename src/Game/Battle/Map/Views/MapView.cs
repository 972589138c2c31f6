using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Rendering;

namespace Vyr.Battle.Map;

/// <summary>
/// The base of the mini map and the world map: the local player's arrow, a dot and a dead marker for each fighter, and the
/// own camp's bomb. Markers are made once and then only moved, shown and hidden.
/// </summary>
public abstract class MapView : Component
{
    public SceneObject playerArrow = null!;
    public SceneObject bombIcon = null!;

    // Inactive originals of a fighter's dot and dead marker.
    public SceneObject otherPlayerArrow = null!;
    public SceneObject deadHeadItem = null!;

    /// <summary>By fight id.</summary>
    protected readonly Dictionary<string, FighterMarkers> otherPlayerList = [];

    /// <summary>The markers of fighters who have left.</summary>
    private readonly Queue<FighterMarkers> recycleList = [];

    protected static MapModel Map => MapModel.instance;
    protected static BattleMode Mode => BattleDataMgr.battleRoomData?.MapMode ?? BattleMode.None;

    /// <summary>Null while there is nothing to centre a map on.</summary>
    protected static BattleCharacterBase? LocalHero =>
        Model.instance().player != null && BattleDataMgr.instance?.BattleHero is { } hero && hero.model.IsAlive() ? hero : null;

    /// <summary>Seconds after which a dead marker goes in bomb mode, where the dead stay down for the round.</summary>
    protected abstract float CorpseSeconds { get; }

    /// <summary>Frees the markers of a fighter who has left the battle.</summary>
    public void ShowBattleMessage(ChatItemRenderData message)
    {
        if (message is not { type: ChatItemRenderData.ChatType.LeaveInfo, eventers: [BattleCharacterBase leaver, ..] })
            return;
        if (BattleDataMgr.instance?.mapCharacters.GetValueOrDefault(leaver.unitId) == leaver)
            return;
        if (!otherPlayerList.Remove(leaver.fightId, out var markers))
            return;
        markers.HideAll();
        recycleList.Enqueue(markers);
    }

    protected override void WhenStarted() => Model.instance().ShowBattleMessage.Add(ShowBattleMessage);

    protected override void WhenDestroyed() => Model.instance().ShowBattleMessage.Remove(ShowBattleMessage);

    /// <summary>A world position in the space of the markers.</summary>
    protected abstract Vector3 ToMap(Vector3 position);

    /// <summary>Shows or hides the fighter's dot, which already stands in its place.</summary>
    /// <returns>False when this map keeps the fighter's place secret, dead or alive.</returns>
    protected abstract bool ShowFighter(BattleCharacterBase fighter, FighterMarkers markers);

    protected static void ShowPicture(SceneObject picture, string path)
    {
        var widget = picture.Get<TextureWidget>()!;
        if (EngineUtil.Load(path + Map.mapID, widget) is { } texture)
            widget.Size = new(texture.Width, texture.Height);
        picture.LocalPosition = Vector3.Zero;
        picture.LocalEuler = new(0, 0, Map.PictureRotation);
    }

    protected void UpdateMarkers(BattleCharacterBase hero)
    {
        var view = GameCamera.Instance?.CameraForward ?? Mathx.Forward;
        playerArrow.LocalEuler = new(0, 0, MathF.Atan2(view.X, view.Z) * Mathx.Rad2Deg - hero.model!.Euler.Y);
        foreach (var fighter in BattleDataMgr.instance!.mapCharacters.Values)
            _UpdateOtherPlayer(fighter);
        showBombPos(hero);
    }

    /// <summary>A copy among the markers, hidden.</summary>
    protected SceneObject NewMarker(SceneObject original)
    {
        var marker = original.Clone(playerArrow.Parent);
        marker.LocalScale = Vector3.One;
        marker.SetActive(false);
        return marker;
    }

    private void _UpdateOtherPlayer(BattleCharacterBase fighter)
    {
        if (fighter.IsSummoned || fighter.owner == null || !fighter.model.IsAlive())
            return;
        var markers = MarkersOf(fighter);
        markers.Dot.LocalPosition = ToMap(fighter.model.Position);
        markers.DiedAt = fighter.IsDead ? markers.DiedAt ?? Clock.GameTime : null;
        var isPlaceKnown = ShowFighter(fighter, markers);
        showPlayerDeadStatus(markers, isPlaceKnown);
    }

    private FighterMarkers MarkersOf(BattleCharacterBase fighter)
    {
        if (otherPlayerList.TryGetValue(fighter.fightId, out var markers))
            return markers;
        if (!recycleList.TryDequeue(out markers))
            markers = new(NewMarker(otherPlayerArrow), NewMarker(deadHeadItem));
        markers.IsEnemy = fighter.IsEnemy;
        markers.Dot.Get<Sprite>()!.SpriteName = fighter.IsEnemy ? "Main_icon_enemyspot" : "Main_icon_friendspot";
        markers.DeadHead.Get<Sprite>()!.Color = fighter.IsEnemy ? MapModel.red : MapModel.green;
        return otherPlayerList[fighter.fightId] = markers;
    }

    private void showPlayerDeadStatus(FighterMarkers markers, bool isPlaceKnown)
    {
        var hasExpired = Mode == BattleMode.RoomBombMode && markers.SecondsDead >= CorpseSeconds;
        markers.DeadHead.SetActive(markers.DiedAt != null && isPlaceKnown && !hasExpired);
        if (markers.DiedAt != null)
            markers.DeadHead.LocalPosition = markers.Dot.LocalPosition;
    }

    /// <summary>Only the camp that holds the bomb sees it.</summary>
    private void showBombPos(BattleCharacterBase hero)
    {
        var bomb = Mode == BattleMode.RoomBombMode ? BattleDataMgr.instance!.roomBombData : null;
        var isShown = bomb is { Status: not (E_RoomBombStatus.Exploded or E_RoomBombStatus.Failure) } && bomb.BombCamp == hero.campId;
        bombIcon.SetActive(isShown);
        if (!isShown)
            return;
        if (bomb!.Status != E_RoomBombStatus.Equip)
            bombIcon.LocalPosition = ToMap(bomb.position);
        else if (bomb.Owner?.model.OrNull() is { } carrier)
            bombIcon.LocalPosition = ToMap(carrier.Position);
        MapModel.SetBombIcon(bombIcon.Get<Sprite>()!, E_RoomBombStatus.None);
    }

    protected sealed record FighterMarkers(SceneObject Dot, SceneObject DeadHead)
    {
        /// <summary>On the mini map's border, pointing at a fighter beyond it; made on first need.</summary>
        public Sprite? BorderArrow { get; set; }

        public bool IsEnemy { get; set; }

        /// <summary>Game time; null while the fighter lives.</summary>
        public float? DiedAt { get; set; }

        public float SecondsDead => Clock.GameTime - DiedAt ?? 0;

        public void HideAll()
        {
            Dot.SetActive(false);
            DeadHead.SetActive(false);
            BorderArrow?.Object.SetActive(false);
            DiedAt = null;
        }
    }
}
