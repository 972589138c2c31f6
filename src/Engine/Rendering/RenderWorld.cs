/*
 * Keeps the enabled renderers in a dense list and answers frustum queries from flat copies of
 * their bounds. Within a frame, UpdateBounds comes first, then Cull and MarkSeen for the cameras,
 * then UpdateVisibility, which compares the frame stamps with each renderer's last state and calls
 * the hooks of its object. Add and Remove keep a renderer's Index equal to its position in the
 * list, or −1 when it is not registered.
 */
namespace Engine;

/// <summary>The registry of enabled renderers, with frustum culling and visibility.</summary>
internal static class RenderWorld
{
    private static readonly List<Renderer> Members = [];
    private static readonly List<Renderer> Changed = [];
    private static Vector3[] centers = new Vector3[256], extents = new Vector3[256];
    private static int[] masks = new int[256];
    /// <summary>
    /// How many slots of the three parallel arrays are filled; slot i belongs to Members[i].
    /// </summary>
    private static int boundsCount;

    public static void Start()
    {
        Members.Clear();
        Camera.Reset();
        Lights.Reset();
        Atmosphere.Reset();
        Sky.Reset();
        PostProcessing.Reset();
        Clearings.Reset();
        ClearBakedLighting();
        Host.Attach(FramePhase.Cameras, CameraLoop.Run);
    }

    /// <summary>Lightmaps and probes belong to the scene that loaded them.</summary>
    public static void ClearBakedLighting()
    {
        LightProbes.Clear();
        Lightmap.Reset();
    }

    public static void Add(Renderer renderer)
    {
        if (renderer.Index >= 0)
            return;
        renderer.Index = Members.Count;
        Members.Add(renderer);
        UiLayout.AdoptRenderer(renderer);
    }

    public static void Remove(Renderer renderer)
    {
        if (renderer.Index < 0)
            return;
        var last = Members[^1];
        // The last member fills the gap, so removal takes constant time but changes the order:
        // removing B from A, B, C, D leaves A, D, C.
        Members[renderer.Index] = last;
        last.Index = renderer.Index;
        Members.RemoveAt(Members.Count - 1);
        // Must follow the update of last.Index, because the two are the same renderer when the
        // last one is removed.
        renderer.Index = -1;
        if (renderer.IsVisible)
            SetVisible(renderer, false);
        // The bounds arrays are out of order until the next update.
        boundsCount = 0;
    }

    /// <summary>Copies all bounds and layers into flat arrays, which is all that culling reads.</summary>
    public static void UpdateBounds()
    {
        // All renderers get their turn before any bounds are read, since one may simulate or
        // follow another object.
        for (var i = 0; i < Members.Count; i++)
            Members[i].BeforeCulling();
        if (centers.Length < Members.Count)
        {
            // The old contents need no copying, as the loop below refills every slot. With 256
            // slots, 300 members lead to 512.
            var size = Math.Max(Members.Count, centers.Length * 2);
            centers = new Vector3[size];
            extents = new Vector3[size];
            masks = new int[size];
        }
        for (var i = 0; i < Members.Count; i++)
        {
            var renderer = Members[i];
            var bounds = renderer.WorldBounds;
            if (renderer.LastTransformVersion != renderer.Object.TransformVersion)
            {
                renderer.LastTransformVersion = renderer.Object.TransformVersion;
                renderer.MovedInFrame = Clock.FrameNumber;
            }
            centers[i] = bounds.Center;
            extents[i] = bounds.Extents;
            // Layer 3 becomes the mask 8, which Cull tests against the caller's layers.
            masks[i] = 1 << renderer.Object.Layer;
        }
        boundsCount = Members.Count;
    }

    /// <summary>Appends the renderers whose bounds intersect a frustum.</summary>
    public static void Cull(in ViewFrustum frustum, int layers, List<Renderer> into)
    {
        // Catches added and removed renderers, but not movement: whoever moves objects needs
        // UpdateBounds before culling again.
        if (boundsCount != Members.Count)
            UpdateBounds();
        for (var i = 0; i < boundsCount; i++)
        {
            if ((masks[i] & layers) != 0 && frustum.Touches(centers[i], extents[i]))
                into.Add(Members[i]);
        }
    }

    public static void MarkSeen(List<Renderer> seen)
    {
        foreach (var renderer in seen)
            renderer.SeenInFrame = Clock.FrameNumber;
    }

    /// <summary>After all cameras have culled, notifies the objects that became visible or invisible.</summary>
    public static void UpdateVisibility()
    {
        foreach (var renderer in Members)
        {
            // Reads as (seen in this frame) != IsVisible, so it picks just the renderers whose
            // state flips.
            if (renderer.SeenInFrame == Clock.FrameNumber != renderer.IsVisible)
                Changed.Add(renderer);
        }
        // The hooks run in a second pass because they may enable or disable renderers, and
        // changing Members during its own enumeration would throw.
        foreach (var renderer in Changed)
        {
            // An earlier hook may have disabled this renderer.
            if (renderer.Index >= 0)
                SetVisible(renderer, !renderer.IsVisible);
        }
        Changed.Clear();
    }

    private static void SetVisible(Renderer renderer, bool visible)
    {
        // Set before the hooks run, so they already read the new state.
        renderer.IsVisible = visible;
        var components = renderer.Object.Components;
        // Indexing with a fresh count tolerates hooks that add or remove components, where an
        // enumerator could throw.
        for (var i = 0; i < components.Count; i++)
        {
            var c = components[i];
            if (!c.Kind.HasVisibilityHooks || !c.IsCreated || c.IsDestroyed)
                continue;
            try
            {
                if (visible)
                    c.WhenSeen();
                else
                    c.WhenUnseen();
            }
            catch (Exception error)
            {
                // Caught per component, so one failing hook doesn't keep the others from being
                // notified.
                Lifecycle.Report(error, c);
            }
        }
    }
}
