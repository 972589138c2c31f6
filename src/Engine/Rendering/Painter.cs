namespace Engine;

/// <summary>Immediate-mode drawing into the current render target, with the view of the camera that is rendering.</summary>
public static class Painter
{
    private static readonly int ObjectLights = Shader.PropertyId("_ObjectLights");
    private static readonly int ObjectLightmap = Shader.PropertyId("_ObjectLightmap");
    private static readonly int ObjectLightmapDirection = Shader.PropertyId("_ObjectLightmapDirection");
    private static readonly int ObjectLiveLight = Shader.PropertyId("_ObjectLiveLight");
    private static readonly int ObjectLiveLightPlace = Shader.PropertyId("_ObjectLiveLightPlace");
    private static readonly int ObjectProbe = Shader.PropertyId("_ObjectProbe");
    private static readonly int ObjectShadow = Shader.PropertyId("_ObjectShadow");

    private static readonly DrawQueue Single = new();
    private static readonly Mesh Lines = new("lines");
    private static bool asLines;
    private static GpuInstances? instances;
    private static Material? copyMaterial;
    private static readonly Mesh FullScreen = MakeFullScreen();

    // The state last applied, so that consecutive draws skip redundant uniform uploads.
    private static GpuProgram? program;
    private static Material? material;
    private static PropertySet? overrides;
    private static int materialVersion, globalsVersion, overridesVersion;

    /// <summary>The current render target; null for the screen.</summary>
    public static RenderTexture? Target
    {
        get => RenderTexture.Current;
        set => RenderTexture.Bind(value);
    }

    /// <summary>Draws one section of a mesh. False when the shader has no such pass.</summary>
    public static bool Draw(Mesh mesh, in Matrix4x4 transform, Material material, int section = 0, int pass = 0)
    {
        if (pass >= material.Shader.PassCount)
            return false;
        if (!Gpu.IsPresent)
            return true;
        Single.Begin(null, default, default);
        Single.BeginOwner(null, DrawQueue.NoLights);
        Single.Add(mesh, section, material, transform);
        Draw(Single, 0, Single.Count, null, pass);
        return true;
    }

    /// <summary>Draws one section of a renderer with another material.</summary>
    public static bool Draw(Renderer renderer, Material material, int section = 0, int pass = 0)
    {
        if (pass >= material.Shader.PassCount)
            return false;
        if (!Gpu.IsPresent || !renderer.IsAlive())
            return true;
        Single.Begin(null, default, default);
        Single.BeginOwner(renderer, DrawQueue.NoLights);
        renderer.AddTo(Single);
        Single.Quads.Arrange(Single);
        for (var i = 0; i < Single.Count; i++)
        {
            if (Single[i].Section != section)
                continue;
            Single[i].Material = material;
            Draw(Single, i, i + 1, null, pass);
        }
        return true;
    }

    /// <summary>Draws a texture over a whole target, or the screen if that is null, optionally through one pass of a material.</summary>
    public static void Blit(Texture source, RenderTexture? target, Material? material = null, int pass = 0)
    {
        if (!Gpu.IsPresent)
            return;
        if (material == null)
        {
            copyMaterial ??= new(Assets.Find<Shader>("Shaders/Copy"));
            material = copyMaterial;
        }
        material.MainTexture = source;
        if (RenderTexture.Current != target)
            RenderTexture.Bind(target);
        Draw(FullScreen, Matrix4x4.Identity, material, 0, pass);
    }

    /// <summary>Lines between pairs of points, through one pass of a material.</summary>
    public static void DrawLines(ReadOnlySpan<Vector3> points, Material material, int pass = 0)
    {
        Lines.SetPositions(points);
        var indices = points.Length <= 64 ? stackalloc int[points.Length] : new int[points.Length];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = i;
        Lines.SetTriangles(indices);
        asLines = true;
        try
        {
            Draw(Lines, Matrix4x4.Identity, material, 0, pass);
        }
        finally
        {
            asLines = false;
        }
    }

    public static void Clear(Color? color, bool depth = true)
    {
        if (Gpu.IsPresent)
            Gpu.Clear(color, depth);
    }

    /// <summary>Restricts drawing to a normalized rectangle of the target.</summary>
    internal static void SetViewport(Rect area)
    {
        int width = RenderTexture.Current?.Width ?? Screen.PixelWidth, height = RenderTexture.Current?.Height ?? Screen.PixelHeight;
        Gpu.SetViewport((int)(area.X * width), (int)(area.Y * height), (int)(area.Width * width), (int)(area.Height * height));
        Gpu.SetScissor(area is { X: 0, Y: 0, Width: 1, Height: 1 } ? null
            : ((int)(area.X * width), (int)(area.Y * height), (int)(area.Width * width), (int)(area.Height * height)));
    }

    /// <summary>Draws a range of a sorted queue. Neighbours that differ only in their transform are instanced.</summary>
    internal static void Draw(DrawQueue queue, int from, int to, Shader? replacement, int pass = 0)
    {
        if (from >= to)
            return;
        PrepareInstances(queue, from, to);
        material = null;
        Rect? clip = null;
        for (var i = from; i < to;)
        {
            ref var item = ref queue[i];
            var copies = 1;
            var count = item.IndexCount;
            for (; i + copies < to && CanBatch(item, queue[i + copies]); copies++)
                count += item.Quads > 0 ? queue[i + copies].IndexCount : 0;
            if (item.Owner?.Clip is var wanted && !SameClip(wanted, clip))
            {
                clip = wanted;
                Gpu.SetScissor(clip is { } area && queue.Camera is { } camera ? ToPixels(area, camera) : null);
            }
            var program = SelectProgram(item, replacement, pass);
            Apply(program, item);
            var material = item.Material;
            Gpu.SetState(material.Blend, material.Cull, material.DepthTest, material.WritesDepth, item.IsMirrored);
            var vertices = item.Mesh.GetGpuResource();
            if (copies == 1 || item.Quads > 0)
                vertices.Draw(item.IndexStart, count, item.Instance, asLines);
            else
                vertices.DrawInstances(item.IndexStart, count, instances!, i - from, copies);
            i += copies;
        }
        if (clip != null)
            Gpu.SetScissor(null);
    }

    /// <summary>The depth-only pass of a shadow map, with one shader for all items.</summary>
    internal static void DrawDepth(DrawQueue queue, Shader shader)
    {
        // A depth bias against shadow acne. More would detach shadows from the feet.
        Gpu.SetDepthOffset(2, 4);
        PrepareInstances(queue, 0, queue.Count);
        material = null;
        for (var i = 0; i < queue.Count;)
        {
            ref var item = ref queue[i];
            var copies = 1;
            while (i + copies < queue.Count && queue[i + copies] is var next && next.Mesh == item.Mesh && next.Section == item.Section
                && next.Material == item.Material && item.Bones < 0 && next.IsMirrored == item.IsMirrored)
                copies++;
            var program = SelectProgram(item, shader, 0);
            Apply(program, item);
            Gpu.SetState(BlendMode.Off, item.Material.Cull, DepthTest.InFront, true, item.IsMirrored);
            if (copies == 1)
                item.Mesh.GetGpuResource().Draw(item.IndexStart, item.IndexCount, item.Instance);
            else
                item.Mesh.GetGpuResource().DrawInstances(item.IndexStart, item.IndexCount, instances!, i, copies);
            i += copies;
        }
        Gpu.SetDepthOffset(0, 0);
    }

    private static void PrepareInstances(DrawQueue queue, int from, int to)
    {
        if (to - from < 2)
            return;
        if (instances is not { IsLost: false })
            instances = new();
        instances.Fill(queue, from, to);
    }

    private static bool CanBatch(in DrawItem a, in DrawItem b) =>
        a.Mesh == b.Mesh && a.Section == b.Section && a.Material == b.Material && a.Bones < 0 && b.Bones < 0 && a.Lights == b.Lights
        && a.IsMirrored == b.IsMirrored && a.Owner?.Overrides == b.Owner?.Overrides
        && a.Owner?.LightmapIndex == b.Owner?.LightmapIndex && HaveSameLiveLight(a.Owner, b.Owner)
        && SameClip(a.Owner?.Clip, b.Owner?.Clip) && a.Owner?.ReceivesShadow == b.Owner?.ReceivesShadow;

    private static bool HaveSameLiveLight(Renderer? a, Renderer? b) =>
        Lightmap.Live.Count == 0 || a == b || (a?.LiveLightIndex == b?.LiveLightIndex && a?.LiveLightPlace == b?.LiveLightPlace);

    private static bool SameClip(Rect? a, Rect? b) =>
        a is { } x ? b is { } y && x.X == y.X && x.Y == y.Y && x.Width == y.Width && x.Height == y.Height : b == null;

    private static (int, int, int, int) ToPixels(Rect area, Camera camera)
    {
        var low = camera.WorldToScreen(new(area.X, area.Y, 0));
        var high = camera.WorldToScreen(new(area.Right, area.Top, 0));
        int x = (int)MathF.Round(low.X), y = (int)MathF.Round(low.Y);
        return (x, y, (int)MathF.Round(high.X) - x, (int)MathF.Round(high.Y) - y);
    }

    private static GpuProgram SelectProgram(in DrawItem item, Shader? replacement, int pass)
    {
        var material = item.Material;
        var keywords = (replacement?.KeywordMask(null) ?? material.KeywordMask) | (item.Bones >= 0 ? ShaderSource.Skinned : 0);
        if ((replacement ?? material.Shader).IsLit)
        {
            keywords |= Lightmap.Of(item.Owner) != null ? ShaderSource.Lightmapped : LightProbes.Count > 0 ? ShaderSource.Probed : 0;
            keywords |= item.Lights != DrawQueue.NoLights ? ShaderSource.PointLit : 0;
            keywords |= Lightmap.LiveOf(item.Owner) != null ? ShaderSource.LiveLit : 0;
        }
        return (replacement ?? material.Shader).Program(keywords, pass) ?? Shader.Plain.Program(keywords & ShaderSource.Skinned, 0)
            ?? throw new InvalidOperationException("Even the fallback shader does not compile on this GPU");
    }

    private static void Apply(GpuProgram program, in DrawItem item)
    {
        var material = item.Material;
        var overrides = item.Owner?.Overrides;
        Gpu.UseProgram(program.Id);
        if (item.Bones >= 0)
            SkinnedRenderer.BindBones(item.Bones);
        var isKnown = program == Painter.program && globalsVersion == Shader.Globals.Version
            && material == Painter.material && materialVersion == material.Version
            && overrides == Painter.overrides && (overrides == null || overridesVersion == overrides.Version);
        if (!isKnown)
        {
            for (var i = 0; i < program.Slots.Length; i++)
                Apply(ref program.Slots[i], material, overrides);
            Painter.program = program;
            Painter.material = material;
            Painter.overrides = overrides;
            materialVersion = material.Version;
            globalsVersion = Shader.Globals.Version;
            overridesVersion = overrides?.Version ?? 0;
        }
        foreach (var transform in program.ObjectSlots)
            ApplyObject(ref program.Slots[transform], item);
    }

    private static void Apply(ref UniformSlot slot, Material material, PropertySet? overrides)
    {
        if (slot.IsOfObject)
            return;
        var value = Vector4.Zero;
        object? resource = null;
        var isSet = overrides?.TryGet(slot.Property, out value, out resource) == true
            || material.TryGet(slot.Property, out value, out resource)
            || Shader.Globals.TryGet(slot.Property, out value, out resource);
        if (slot.Unit >= 0)
            Gpu.BindTexture(slot.Unit, ((resource as Texture).OrNull() ?? slot.DefaultTexture).GetGpuResource().Id);
        else if (resource is Matrix4x4[] matrices)
            GpuProgram.Set(slot, matrices);
        else if (resource is Vector4[] vectors)
            GpuProgram.Set(slot, vectors);
        else if (slot.Size == 1 && slot.Type != GpuProgram.Matrix)
            GpuProgram.Set(ref slot, isSet ? value : slot.Default);
    }

    private static void ApplyObject(ref UniformSlot slot, in DrawItem item)
    {
        if (slot.Property == ObjectLights)
            GpuProgram.Set(ref slot, Lights.Unpack(item.Lights));
        else if (slot.Property == ObjectShadow)
            GpuProgram.Set(ref slot, item.Owner is { ReceivesShadow: false } ? Vector4.Zero : Vector4.One);
        else if (slot.Property == ObjectLightmap)
            Gpu.BindTexture(slot.Unit, (Lightmap.Of(item.Owner)?.Color.OrNull() ?? Texture.White).GetGpuResource().Id);
        else if (slot.Property == ObjectLightmapDirection)
            Gpu.BindTexture(slot.Unit, (Lightmap.DirectionOf(item.Owner) ?? Texture.Gray).GetGpuResource().Id);
        else if (slot.Property == ObjectLiveLight)
            Gpu.BindTexture(slot.Unit, (Lightmap.LiveOf(item.Owner) ?? Texture.Black).GetGpuResource().Id);
        else if (slot.Property == ObjectLiveLightPlace)
            GpuProgram.Set(ref slot, item.Owner is BatchRenderer ? Vector4.Zero : item.Owner!.LiveLightPlace);
        else if (slot.Property == ObjectProbe)
            GpuProgram.Set(slot, LightProbes.For(item.Owner));
    }

    private static Mesh MakeFullScreen()
    {
        var mesh = new Mesh("full screen");
        mesh.SetPositions([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)]);
        mesh.SetUv([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
