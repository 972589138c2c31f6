using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Rendering;
using Vyr.Tables;
using static Vyr.Battle.Map.OccupyAreaData;

namespace Vyr.Battle.Map;

/// <summary>The markers that both maps show: lettered areas and bomb sites, the bomb, and enemies snared by the player.</summary>
public sealed partial class MapModel
{
    public static readonly Color green = new(0.6f, 1, 0.34f);
    public static readonly Color red = new(1, 0.34f, 0.34f);
    public static readonly Color yellow = new(1, 0.84f, 0);
    public static readonly Color blue = new(0.34f, 0.75f, 1);

    /// <summary>A site's outline begins in the middle of its west side; this leads from there to its letter.</summary>
    private static readonly Vector3 bomb_AB_Lerp = new(2, 0, 0);

    /// <summary>The markers of the fixed areas by area id, on the mini map; null until they are built.</summary>
    public Dictionary<uint, LetterMarker>? mResPoint;

    /// <summary>The same on the world map.</summary>
    public Dictionary<uint, LetterMarker>? wResPoint;

    /// <summary>The fixed areas' names in announcements.</summary>
    public Dictionary<uint, string> ResPointName { get; } = [];

    /// <summary>By fight id: the constraints that the local player has put on a fighter, who shows on the mini map meanwhile.</summary>
    public Dictionary<string, List<uint>> PlayerBuffs { get; } = [];

    private static BattleMode Mode => BattleDataMgr.battleRoomData?.MapMode ?? BattleMode.None;
    private static Dictionary<uint, OccupyAreaData>? FixedAreas => BattleDataMgr.instance?.ResourceModeData?.FixedOccupyAreaTriggers;

    /// <summary>The middles of the bomb sites; null in other modes.</summary>
    public static List<Vector3>? GetBombModeCrossAreas()
    {
        if (Mode != BattleMode.RoomBombMode)
            return null;
        var sites = new List<Vector3>();
        foreach (var outline in BattleDataMgr.battleRoomData!.BombSetAreas ?? [])
        {
            if (outline is not [var p0, var p1, var p2, var p3, ..])
                continue;
            var crossing = Frustum.PointOfTwoLines(new(p0, 0), new(p1, 0), new(p2, 0), new(p3, 0));
            sites.Add(new Vector3(crossing.X, 0, crossing.Y) + bomb_AB_Lerp);
        }
        return sites;
    }

    public static void SetBombIcon(Sprite sprite, E_RoomBombStatus lastStatus)
    {
        if (BattleDataMgr.instance?.roomBombData is not { } bomb || bomb.Status == lastStatus)
            return;
        sprite.Color = bomb.Status switch
        {
            E_RoomBombStatus.Put => red,
            E_RoomBombStatus.Equip => green,
            E_RoomBombStatus.Idle => yellow,
            _ => Color.Clear,
        };
    }

    /// <summary>Letters the fixed areas or the bomb sites from A.</summary>
    /// <param name="parent">Takes the markers; on the mini map it is the picture, which scrolls them.</param>
    public void InitResourcesPos(SceneObject template, SceneObject parent, out Dictionary<uint, LetterMarker> markers, MapCtrType type)
    {
        markers = [];
        var letter = 'A';
        foreach (var site in GetBombModeCrossAreas() ?? [])
            initMapPoint(site, template, parent, type, letter++);
        if (Mode != BattleMode.ResourcesMode)
            return;
        foreach (var (id, area) in FixedAreas ?? [])
        {
            ResPointName.TryAdd(id, letter + Language.GetValue("ResourceMode_01"));
            markers[id] = initMapPoint(area.position, template, parent, type, letter++);
            setResPointColor(markers[id], area.OccupyStatus);
        }
    }

    public void ChangeResPointStatus(uint areaId)
    {
        if (FixedAreas?.GetValueOrDefault(areaId) is not { } area)
            return;
        if (mResPoint?.GetValueOrDefault(areaId) is { } onMini)
            setResPointColor(onMini, area.OccupyStatus);
        if (wResPoint?.GetValueOrDefault(areaId) is { } onWorld)
            setResPointColor(onWorld, area.OccupyStatus);
    }

    public void updatePlayerDeBuffStatus(BaseObject? caster, BattleCharacterBase? receiver, SkillEffectData? effect)
    {
        if (receiver == null || effect?.EffectType != SkillEffectType.Constraint)
            return;
        var fighter = caster as BattleCharacterBase ?? (caster as MapEntity)?.Creator;
        var isLocalPlayer = fighter != null && fighter.fightId == BattleDataMgr.instance?.BattleHero?.fightId;
        if (!isLocalPlayer)
            return;
        PlayerBuffs.TryAdd(receiver.fightId, []);
        PlayerBuffs[receiver.fightId].Add(effect.Id);
    }

    public void removePlayerDeBuffStatus(BattleCharacterBase receiver, uint effectId)
    {
        if (!PlayerBuffs.TryGetValue(receiver.fightId, out var effects))
            return;
        effects.Remove(effectId);
        if (effects.Count == 0)
            PlayerBuffs.Remove(receiver.fightId);
    }

    private static void setResPointColor(LetterMarker marker, E_OccupyAreaStatus status) =>
        marker.Background.Color = marker.Letter.Color = status switch
        {
            E_OccupyAreaStatus.LeftSide => blue,
            E_OccupyAreaStatus.RightSide => red,
            _ => Color.White,
        };

    /// <summary>Placed beside the parent first, so that the letter stays upright on a picture that is turned.</summary>
    private LetterMarker initMapPoint(Vector3 position, SceneObject template, SceneObject parent, MapCtrType type, char letter)
    {
        var marker = template.Clone(parent.Parent);
        var label = marker.Find("Label")!.Get<Label>()!;
        label.Text = letter.ToString();
        marker.LocalScale = Vector3.One;
        var scrolled = type == MapCtrType.Mini ? parent.LocalPosition : Vector3.Zero;
        marker.LocalPosition = ConvertPosition(position, type, true) + scrolled;
        marker.SetParent(parent);
        marker.SetActive(true);
        return new(marker.Get<Sprite>()!, label);
    }

    public sealed record LetterMarker(Sprite Background, Label Letter);
}
