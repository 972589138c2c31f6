/*
 * Gives a map entity its scene model and takes it back. InitModel borrows a model from the
 * battle's cache, or makes an empty holder, then sizes its colliders, adds the hidden second
 * model, places and turns it, and binds a view that carries the table row's values. RecycleModel
 * undoes this: it stops the view, drops the links and returns the borrowed models. The two prefab
 * paths tell what is on loan, so they must change together with the models. InstantiateModel
 * leaves them empty.
 */
using System.Globalization;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>Building the entity's model with its colliders and view, and giving it back.</summary>
public partial class MapEntity
{
    protected const string ModelFolder = "SceneEntities/";
    protected const string MissingModel = "Can not find template {0} in folder " + ModelFolder + "!";

    private const string TriggerColliderName = "triggerCollider";

    /// <summary>A map row with this fixed id is a hide zone whatever its trigger's type.</summary>
    private const int HideZoneFixedId = 30;

    // Set while the models are on loan from the battle's cache.
    private string modelPrefabPath = "";
    private string secondModelPrefabPath = "";

    public MapEntityCtrl? renderCtrl { get => field.OrNull(); private set; }

    /// <summary>A child of the model, inactive until the second phase.</summary>
    public SceneObject? secondModel { get; private set; }

    public override void InitModel()
    {
        if (TriggerConfigData == null || TriggerPerformance is not { } looks || !TakeModel(looks))
            return;
        // Runs before the second model is attached and the model is turned, so neither affects the
        // measured size. The body box it adds is also what checkDisToFloor needs when PlaceModel
        // looks for the ground.
        var triggerCollider = initTriggerBound();
        TakeSecondModel(looks);
        PlaceModel();
        if (mapTriggerConfig != null)
            Face(mapTriggerConfig.RotatingY);
        if (RotationAngle > 0)
            Face(RotationAngle);

        var isHideZone = mapTriggerConfig?.FixedId == HideZoneFixedId || TriggerType == TRIGGER_TYPE.HideZone;
        var view = isHideZone ? BindAgent<MapHideZoneCtrl>(triggerCollider) : BindAgent<MapEntityCtrl>(triggerCollider);
        view.Camp = Camp;
    }

    /// <summary>Gives the model a body box and a trigger volume of the row's sizes.</summary>
    /// <returns>The trigger volume.</returns>
    public Collider initTriggerBound()
    {
        var row = TriggerConfigData!;
        var holder = model!.Find(TriggerColliderName) ?? new SceneObject(TriggerColliderName, model);
        holder.GetOrAdd<MapEntityTriggerListener>();
        // One number makes a sphere of that radius, two make a box: "2,3" is 2 along x and 3 along
        // z. The invariant culture reads the decimal point alike on every system; an empty or
        // non-numeric part throws.
        var sizes = Array.ConvertAll(row.TriggerRadius.Split(','), size => float.Parse(size, CultureInfo.InvariantCulture));
        Collider volume = sizes.Length > 1 ? holder.GetOrAdd<BoxCollider>() : holder.GetOrAdd<SphereCollider>();
        volume.IsTrigger = true;
        if (volume is SphereCollider sphere)
            sphere.Radius = sizes[0];

        var drawn = Utils.GetBoundsByRender(model).Size;
        // The box stands on the model's origin and reaches one unit above the drawn height: 1.8
        // drawn gives 2.8 tall, centred at 1.4.
        var body = model.GetOrAdd<BoxCollider>();
        body.Size = new(row.CollisionLength, drawn.Y + 1, row.CollisionWidth);
        body.Center = new(0, body.Size.Y / 2, 0);
        // With nothing drawn there is no height to copy, so the volume keeps its own centre, and a
        // box its own size.
        if (drawn == Vector3.Zero)
            return volume;

        volume.Center = body.Center;
        if (volume is BoxCollider box)
            box.Size = new(sizes[0], drawn.Y, sizes[1]);
        return volume;
    }

    /// <summary>Links the model's view and this entity, and activates every part of the model.</summary>
    public T BindAgent<T>(Collider triggerCollider) where T : MapEntityCtrl, new()
    {
        var row = TriggerConfigData!;
        var view = model!.GetOrAdd<T>();
        agent = view;
        renderCtrl = view;
        // Must be set before AfterPrefabAwake: activation reads this link and collisionMask to
        // hear skill events, set up the body collider and start effects.
        view.agentLogicData = this;
        view.id = Id;
        view.TriggerCollider = triggerCollider;
        view.skillId = (uint)row.ParaId;
        view.modelId = (uint)row.TriggerId;
        view.cdTime = row.CdTime;
        if (mapTriggerConfig != null)
            view.FixedId = FixedId = (uint)mapTriggerConfig.FixedId;
        view.triggerTimes = (uint)row.TriggerTimes;
        view.isDestroyedAfterTrriger = isDestroyedAfterTrriger = row.IsDestroyed > 0;
        view.contactMask = row.ContactType;
        view.collisionMask = row.CollisionType;
        view.AfterPrefabAwake();
        return view;
    }

    public void RecycleModel()
    {
        if (renderCtrl is { } view)
        {
            // Comes first, while the view still knows its entity: it unsubscribes and gives
            // effects back before the model enters the cache.
            view.Recycle();
            view.onProjectileHitTrigger = null;
        }
        renderCtrl = null;
        agent = null;
        if (BattleDataMgr.instance?.cache is not { } cache)
            return;

        // The second model is a child of the first, so it has to leave before its parent is
        // returned.
        if (secondModel.IsAlive())
            GiveBack(cache, secondModelPrefabPath, secondModel);
        // An empty path marks a model that the cache did not lend.
        if (modelPrefabPath != "" && model.IsAlive())
            GiveBack(cache, modelPrefabPath, TakeOffModel()!);
        model = null;
        secondModel = null;
        modelPrefabPath = "";
        secondModelPrefabPath = "";
    }

    /// <summary>For entities that exist once in a battle: their model is their own and does not come from the cache.</summary>
    /// <returns>The trigger volume, or null when there is no model.</returns>
    protected Collider? InstantiateModel()
    {
        var shape = PrefabHelper.GetPrefabNameByPrefabShapeId(TriggerPerformance?.ModelId ?? 0);
        if (shape == "")
            return null;
        model = Asset.Instantiate<SceneObject>(ModelFolder + shape);
        if (model == null)
        {
            Log.Write(LogLevel.WARN, MissingModel, shape);
            return null;
        }
        var triggerCollider = initTriggerBound();
        PlaceModel();
        if (RotationAngle > 0)
            Face(RotationAngle);
        return triggerCollider;
    }

    protected void MoveModel()
    {
        if (!model.IsAlive())
            return;
        // Zero counts as no height given. Ground at 1.5 puts the model at 1.7; if no ground is
        // hit, it stays at 0.
        if (position_.Y == 0)
            checkDisToFloor();
        model.Position = position_;
    }

    private static void GiveBack(BaseBattleSceneCache cache, string path, SceneObject lent)
    {
        lent.SetParent(null);
        lent.SetPose(Vector3.Zero, Quaternion.Identity);
        cache.ReturnWithPath(path, lent);
    }

    private bool TakeModel(TriggerPerformanceVo looks)
    {
        // Without a model id an empty object serves, so the colliders and the view still have
        // something to sit on.
        if (looks.ModelId < 1)
        {
            model = new SceneObject("MapEntity_" + Id);
            model.GetOrAdd<TransformSetup>().Dummy_Bottom = model;
            return true;
        }
        // ModelId2 is the look for an entity that isn't friendly: ids 5 and 6 then give 6, while 5
        // and 0 give 5 in either case. With neither camp nor creator it counts as not friendly.
        var shape = PrefabHelper.GetPrefabNameByPrefabShapeId(looks.ModelId2 > 0 && !IsFriendly() ? looks.ModelId2 : looks.ModelId);
        if (shape == "")
            return false;
        modelPrefabPath = ModelFolder + shape;
        model = BattleDataMgr.instance?.cache?.GetMapEntity(modelPrefabPath);
        if (model == null)
            Log.Write(LogLevel.ERROR, MissingModel, shape);
        return model != null;
    }

    /// <summary>A camp of its own outweighs its creator's.</summary>
    private bool IsFriendly() => Camp != CAMP_ENUM.None ? !BattleDataMgr.IsEnemyCamp((uint)Camp) : Creator is { IsEnemy: false };

    private void TakeSecondModel(TriggerPerformanceVo looks)
    {
        var shape = PrefabHelper.GetPrefabNameByPrefabShapeId(looks.ModelNext);
        if (shape == "")
            return;
        secondModelPrefabPath = ModelFolder + shape;
        secondModel = BattleDataMgr.instance?.cache?.GetMapEntity(secondModelPrefabPath);
        // The entity then simply keeps its first model.
        if (secondModel == null)
            return;
        secondModel.SetParent(model, keepWorld: false);
        Utils.ResetTransformation(secondModel);
        secondModel.SetActive(false);
    }

    private void PlaceModel()
    {
        model!.SetLayer(SceneLayer.Trigger);
        MoveModel();
    }

    /// <summary>The server's angles run against the engine's yaw.</summary>
    private void Face(float degrees) => model!.Rotation = Mathx.Euler(0, -degrees, 0);
}
