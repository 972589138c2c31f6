using System.Globalization;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>Projects world positions onto the pictures of the mini map and the world map.</summary>
public sealed partial class MapModel : CSingleton<MapModel>
{
    private Projection world;
    private Projection mini;

    public enum MapCtrType
    {
        Mini,
        World,
    }

    /// <summary>Names the pictures.</summary>
    public int mapID { get; private set; }

    public MapVo? mapConfigData { get; private set; }

    /// <summary>
    /// Two reference points in the world (x0, z0, x1, z1); above 0 when x runs along the picture's first axis; the rotation of the
    /// markers; a further rotation of the picture.
    /// </summary>
    public float[] wPos { get; private set; } = new float[7];

    /// <summary>Degrees, counter-clockwise.</summary>
    public float PictureRotation => wPos[5] + wPos[6];

    /// <summary>For scripts.</summary>
    public float mAngle { get; private set; }

    public void SetAngle(float angle) => mAngle = angle;

    /// <summary>Begins a battle. A map without a row shows every marker at the centre.</summary>
    public void Init()
    {
        OnDestroy();
        var room = BattleDataMgr.battleRoomData;
        mapConfigData = room?.MapConfigData;
        mapID = mapConfigData?.MapId ?? (int)(room?.MapKey ?? 0);
        Model.instance().AddMapBuffInfo.Add(updatePlayerDeBuffStatus);
        Model.instance().RemoveMapBuffInfo.Add(removePlayerDeBuffStatus);
        Model.instance().ChangeCurrentAreaStatus.Add(ChangeResPointStatus);
        LoadProjections(MiniMapCfgMgr.instance.GetConfig(mapID));
    }

    /// <summary>Ends a battle.</summary>
    public void OnDestroy()
    {
        Model.instance().AddMapBuffInfo.Remove(updatePlayerDeBuffStatus);
        Model.instance().RemoveMapBuffInfo.Remove(removePlayerDeBuffStatus);
        Model.instance().ChangeCurrentAreaStatus.Remove(ChangeResPointStatus);
        ResPointName.Clear();
        PlayerBuffs.Clear();
        mResPoint = null;
        wResPoint = null;
    }

    public void LoadProjections(MiniMapVo? row)
    {
        wPos = new float[7];
        world = default;
        mini = default;
        if (row == null)
            return;
        var reference = Numbers(row.MapPos);
        reference.AsSpan(0, Math.Min(reference.Length, wPos.Length)).CopyTo(wPos);
        if (reference.Length > 5)
            wPos[5] += 90;
        world = setFixMapPos(reference, Numbers(row.WorldMapPos), Numbers(row.WorldFixPos));
        mini = setFixMapPos(reference, Numbers(row.MiniMapPos), Numbers(row.FixPos));
    }

    /// <summary>A world position in the space of the picture's parent.</summary>
    /// <param name="bOtherPlayer">
    /// The mini map scrolls: with false this gives where its picture goes for the local hero, with true a marker's place on that picture.
    /// </param>
    public Vector3 ConvertPosition(Vector3 position, MapCtrType type, bool bOtherPlayer)
    {
        var map = type == MapCtrType.World ? world : mini;
        var point = map.Offset + (wPos[4] > 0
            ? map.End - map.Ratio * new Vector2(wPos[2] - position.X, wPos[3] - position.Z)
            : map.Start + map.Ratio * new Vector2(position.Z - wPos[0], position.X - wPos[2]));
        if (type == MapCtrType.Mini && bOtherPlayer)
            point = -point;

        // The rows are authored for this angle being read as radians; they all make it 0.
        var (sin, cos) = MathF.SinCos(wPos[5]);
        return new(point.X * cos + point.Y * sin, point.Y * cos - point.X * sin, 0);
    }

    private static float[] Numbers(string text) =>
        Array.ConvertAll(text.Split(',', StringSplitOptions.RemoveEmptyEntries),
            number => float.Parse(number, CultureInfo.InvariantCulture));

    private Projection setFixMapPos(float[] reference, float[] onMap, float[] offset)
    {
        if (reference is [var x0, var z0, var x1, var z1, ..] && x0 != x1 && z0 != z1 && onMap.Length >= 4 && offset.Length >= 2)
        {
            var start = new Vector2(onMap[0], onMap[1]);
            var end = new Vector2(onMap[2], onMap[3]);
            var extent = wPos[4] > 0 ? new Vector2(x1 - x0, z1 - z0) : new Vector2(z1 - z0, x1 - x0);
            return new(start, end, (end - start) / extent, new(offset[0], offset[1]));
        }
        EngineLog.Error("minimap 表格位置点配置错误！");
        return default;
    }

    /// <summary>Where the two reference points lie on one map, its units for each metre, and a shift.</summary>
    private readonly record struct Projection(Vector2 Start, Vector2 End, Vector2 Ratio, Vector2 Offset);
}
