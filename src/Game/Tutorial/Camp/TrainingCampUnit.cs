using Vyr.App;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Tutorial;

/// <summary>The map rows of the two camps.</summary>
public enum TrainingCampType
{
    low = 800003,
    medium = 800004,
}

/// <summary>Lets scripts enter and leave the training camp. It remembers which camp was asked for while the scene changes.</summary>
public sealed class TrainingCampUnit : Component
{
    private int sceneID;
    private uint mapKey;

    internal static TrainingCampUnit? Launcher { get => field.OrNull(); private set; }

    /// <summary>From any scene, the camp included. During a change of scene it waits for the end.</summary>
    /// <param name="sceneID">A row of the map table.</param>
    /// <param name="mapKey">The number of its level.</param>
    public static void Load(int sceneID, uint mapKey) => NScene.WhenIdle(() =>
    {
        Launcher ??= new SceneObject("trainingCampUnit") { SurvivesSceneLoads = true }.Add<TrainingCampUnit>();
        Launcher.sceneID = sceneID;
        Launcher.mapKey = mapKey;
        Launcher.StartTrainingCamp();
    });

    public static void Leave() => NScene.WhenIdle(NScene.Load<MainScene>);

    public void StartTrainingCamp() => NScene.WhenIdle(NScene.LoadAnew<TrainingCampScene>);

    /// <summary>A room without seats: the camp makes its hero itself.</summary>
    internal BattleRoomData CreateRoom()
    {
        var map = MapCfgMgr.instance.GetConfig(sceneID) ?? throw new InvalidOperationException($"The map table has no row {sceneID}.");
        return new() { Seats = [], MapId = sceneID, MapKey = mapKey, FightType = (uint)map.FightType };
    }
}
