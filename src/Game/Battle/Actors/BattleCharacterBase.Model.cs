using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>The fighter's body. It comes from the battle's pools and may go back while the fighter lives on, as inside a mecha.</summary>
public partial class BattleCharacterBase
{
    protected const string MissingShape = "can not find character model config id:";

    /// <summary>The template of the model in use.</summary>
    public string modelPrefabPath = "";

    protected virtual int ShapeId => CurrentSkinConfig?.ShapeId ?? configData?.ShapeId ?? 0;

    private bool HasPooledModel => model.IsAlive() && modelPrefabPath.Length > 0;

    /// <summary>Builds a body that replays the server's inputs.</summary>
    public override void InitModel() => InitModel(AddReplication);

    /// <param name="addRoleParts">Adds what steers the body, and its weapons.</param>
    public void InitModel(Action<Agent> addRoleParts)
    {
        if (WarnIfModelIsBuilt())
            return;
        if (!FindModelPath())
        {
            Log.Write(LogLevel.DEBUG, MissingShape + ShapeId);
            return;
        }
        if (CreateAgent<AgentHuman>(modelPrefabPath) is not { } body)
            return;
        addRoleParts(body);
        FinishModel(body);
    }

    /// <summary>For battles without a server, where nothing else moves the body to a new position.</summary>
    public void Teleport(Vector3 place)
    {
        position = place;
        AgentHumanCtrl.OrNull()?.PlaceOnGround(place);
    }

    public override void RecycleModel()
    {
        base.RecycleModel();
        if (!HasPooledModel)
            return;
        // A buff outlives the body, but its effect must not travel to the model's next fighter.
        foreach (var buff in buffList.Values)
            buff.StopShowing();
        agent.OrNull()?.Recycle();
        var body = TakeOffModel()!;
        agent = null;
        isModelInitialized = false;
        if (BattleDataMgr.instance?.cache is { } cache)
            cache.ReturnWithPath(modelPrefabPath, body);
        else
            EngineExtends.Destroy(body);
    }

    public override void Destroy()
    {
        RemoveAllBuff();
        ActionHandler.Clear();
        NetInputEvent.Clear();
        HPChangeTrigger.Clear();
        PosChangeTrigger.Clear();
        MaxMoveSpeedTrigger.Clear();
        BulletsChangeTrigger.Clear();
        CaissonChangeTrigger.Clear();
        if (HasPooledModel)
            RecycleModel();
        else
            base.Destroy();
    }

    protected static void AddReplication(Agent body)
    {
        body.Object.GetOrAdd<ComponentPlayerProxy>();
        body.Object.GetOrAdd<ComponentWeaponsProxy>();
    }

    protected bool WarnIfModelIsBuilt()
    {
        if (isModelInitialized)
            Log.Write(LogLevel.WARN, "This character model of fight id {0} has been initialized!", fightId);
        return isModelInitialized;
    }

    protected bool FindModelPath()
    {
        if (PrefabShapeCfgMgr.instance.GetConfig(ShapeId) is not { } shape)
            return false;
        modelPrefabPath = shape.PrefabName;
        return true;
    }

    /// <summary>A fighter that is dead when it comes into view lies down at once.</summary>
    protected void FinishModel(Agent body)
    {
        body.AfterPrefabAwake();
        if (health < 1)
            body.ActionAdd<AgentActionDeath>();
        isModelInitialized = true;
    }
}
