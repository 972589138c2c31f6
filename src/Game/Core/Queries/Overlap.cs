namespace Vyr;

/// <summary>The colliders that touch a sphere or a box.</summary>
public sealed class Overlap(int capacity = Overlap.defaultCapacity) : PreAllocatedListBase<Collider>(capacity), IComparer<Collider>
{
    public void OverlapSphere(Vector3 origin, float radius, int layerMask) =>
        Count = Physics.OverlapSphere(origin, radius, Results, layerMask);

    public void OverlapBox(Vector3 origin, Vector3 halfExtents, Quaternion rotation, int layerMask) =>
        Count = Physics.OverlapBox(origin, halfExtents, rotation, Results, layerMask);

    public int Compare(Collider? x, Collider? y) => throw new NotImplementedException("Colliders have no order");
}
