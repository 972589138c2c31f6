using Vyr.Battle.Actors;

namespace Vyr.Battle.Map;

/// <summary>The logical half of an object that stands on the map.</summary>
public class MapBaseEntity(uint id) : BaseObject(id)
{
    private const float FloorProbeHeight = 3;
    private const float FloorProbeLength = 10;

    /// <summary>Metres between the floor and the origin of a model that was dropped onto it.</summary>
    private const float FloorClearance = 0.2f;

    private static readonly RaycastHits floorHits = RaycastHits.Shared();

    /// <summary>Placed by the room server, and pooled; tutorials make local ones.</summary>
    public bool isNetObject = true;

    public virtual CAMP_ENUM Camp { get; set; }

    /// <summary>Reads the map row again; an entity without one has nothing to read.</summary>
    public virtual void InitData() { }

    /// <summary>The protocol has no height, so positions from the server are snapped to the ground.</summary>
    public void checkDisToFloor()
    {
        if (!model.IsAlive() || model.Get<Collider>() == null)
            return;
        floorHits.Raycast(position_ with { Y = FloorProbeHeight }, -Mathx.Up, FloorProbeLength, CollisionUtil.Default);
        for (var i = 0; i < floorHits.Count; i++)
        {
            if (floorHits[i].Object.Tag != "ground")
                continue;
            position_.Y = floorHits[i].Point.Y + FloorClearance;
            return;
        }
    }
}
