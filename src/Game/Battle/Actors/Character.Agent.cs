using Vyr.Battle.Flow;

namespace Vyr.Battle.Actors;

/// <summary>Binding a pooled model to the character.</summary>
public partial class Character
{
    /// <summary>The model's rotation for <see cref="BaseObject.rotationAngle"/>, which counts anticlockwise from the z axis.</summary>
    public Quaternion Facing => Mathx.Euler(0, -rotationAngle, 0);

    /// <summary>Binds whichever agent the template carries.</summary>
    public void CreateAgent(string? modelPrefabPath, bool isMonster)
    {
        if (TakeModel(modelPrefabPath, isMonster) is not { } body)
            return;
        if (body.Get<Agent>() is { } found)
            Bind(found);
        else
            Log.Write(LogLevel.ERROR, "Can not find component Agent of On Model({0})!", modelPrefabPath);
    }

    /// <summary>Null when the character has an agent already or the model is missing.</summary>
    public T? CreateAgent<T>(string? modelPrefabPath) where T : Agent, new()
    {
        if (TakeModel(modelPrefabPath, isMonster: false)?.GetOrAdd<T>() is not { } found)
            return null;
        Bind(found);
        return found;
    }

    private SceneObject? TakeModel(string? path, bool isMonster)
    {
        if (agent.IsAlive() || string.IsNullOrEmpty(path))
            return null;
        model = BattleDataMgr.instance?.cache?.GetCharacter(path, isMonster);
        if (model == null)
            Log.Write(LogLevel.ERROR, "can not find character model from: {0}", path);
        model?.SetLayer(SceneLayer.Actor);
        return model;
    }

    private void Bind(Agent found)
    {
        agent = found;
        found.agentLogicData = this;
        found.Object.SetPose(position, Facing);
    }
}
