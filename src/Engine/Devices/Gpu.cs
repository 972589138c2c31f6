using System.Collections.Concurrent;

namespace Engine;

internal enum GpuKind { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program }

/// <summary>
/// Caches the GPU's state to skip redundant calls. Without a window there is no GPU: resources keep their data and nothing is drawn.
/// </summary>
internal static unsafe class Gpu
{
    private static readonly ConcurrentQueue<(GpuKind Kind, int Id)> Garbage = new();
    private static readonly int[] BoundTextures = new int[16];

    // No shader reads it, so that textures can be changed in the middle of a draw.
    private const int SpareUnit = 15;

    // The cached GL state; -1 is unknown.
    private static int program = -1, vertices = -1, unit = -1;
    private static int blend = -1, cull = -1, front = -1, depthTest = -1, depthWrite = -1, colorWrite = -1;
    private static bool scissor;

    public static bool IsPresent { get; private set; }

    /// <summary>Changes with each new context; what was uploaded before is gone.</summary>
    public static int Generation { get; private set; }

    public static int UniformAlignment { get; private set; } = 256;
    public static int MostSamples { get; private set; } = 1;
    public static string Name { get; private set; } = "none";

    /// <summary>A software renderer, on which every sample and texture fetch is costly.</summary>
    public static bool IsSoftware { get; private set; }

    public static void Open()
    {
        Gl.Load();
        Generation++;
        IsPresent = true;
        int value;
        Gl.GetIntegerv(Gl.UniformBufferOffsetAlignment, &value);
        UniformAlignment = value;
        Gl.GetIntegerv(Gl.MaxSamples, &value);
        MostSamples = value;
        Name = new string((sbyte*)Gl.GetString(Gl.Renderer));
        IsSoftware = Name.Contains("llvmpipe") || Name.Contains("softpipe") || Name.Contains("SwiftShader") || Name.Contains("GDI Generic");
        if (IsSoftware)
            NativeHeap.KeepMemory();
        Gl.PixelStorei(Gl.UnpackAlignment, 1);
        Gl.PixelStorei(Gl.PackAlignment, 1);
        Gl.FrontFace(Gl.Clockwise);
        Forget();
        GpuVertices.SetDefaults();
    }

    public static void Close()
    {
        IsPresent = false;
        Garbage.Clear();
    }

    /// <summary>Invalidates the cache, after other code has changed the GL state.</summary>
    public static void Forget()
    {
        program = vertices = blend = cull = depthTest = depthWrite = unit = front = colorWrite = -1;
        Array.Fill(BoundTextures, -1);
        scissor = true;
        SetScissor(null);
    }

    // Finalizers call this from their own thread; GPU objects are deleted on the main thread.
    public static void Discard(GpuKind kind, int id, int generation)
    {
        if (id != 0 && generation == Generation)
            Garbage.Enqueue((kind, id));
    }

    public static void CollectGarbage()
    {
        while (Garbage.TryDequeue(out var item))
        {
            var id = item.Id;
            switch (item.Kind)
            {
                case GpuKind.Texture:
                    Gl.DeleteTextures(1, &id);
                    Array.Fill(BoundTextures, -1);
                    break;
                case GpuKind.Buffer: Gl.DeleteBuffers(1, &id); break;
                case GpuKind.VertexArray:
                    Gl.DeleteVertexArrays(1, &id);
                    vertices = -1;
                    break;
                case GpuKind.Framebuffer: Gl.DeleteFramebuffers(1, &id); break;
                case GpuKind.Renderbuffer: Gl.DeleteRenderbuffers(1, &id); break;
                case GpuKind.Program:
                    Gl.DeleteProgram(id);
                    program = -1;
                    break;
            }
        }
    }

    /// <summary>
    /// While the 3D scene is rendered, alpha is the bloom mask: smoke hides it and fire adds to it.
    /// Otherwise it is coverage.
    /// </summary>
    public static bool AlphaIsGlow
    {
        get => alphaIsGlow;
        set
        {
            if (alphaIsGlow == value)
                return;
            alphaIsGlow = value;
            if (blend > 0)
                blend = -1;
        }
    }
    private static bool alphaIsGlow;

    public static void UseProgram(int id)
    {
        if (program == id)
            return;
        program = id;
        Gl.UseProgram(id);
    }

    public static void BindVertices(int id)
    {
        if (vertices == id)
            return;
        vertices = id;
        Gl.BindVertexArray(id);
    }

    public static void BindTexture(int unit, int id)
    {
        if (BoundTextures[unit] == id)
            return;
        BoundTextures[unit] = id;
        ChooseUnit(unit);
        Gl.BindTexture(Gl.Texture2D, id);
    }

    /// <summary>Binds a texture for editing.</summary>
    public static void EditTexture(int id)
    {
        ChooseUnit(SpareUnit);
        BindTexture(SpareUnit, id);
    }

    private static void ChooseUnit(int unit)
    {
        if (Gpu.unit == unit)
            return;
        Gpu.unit = unit;
        Gl.ActiveTexture(Gl.TextureUnit0 + unit);
    }

    public static void SetState(BlendMode blend, CullMode cull, DepthTest test, bool writesDepth, bool mirrored, bool writesColor = true)
    {
        if (Gpu.blend != (int)blend)
        {
            if (blend == BlendMode.Off)
                Gl.Disable(Gl.Blend);
            else if (Gpu.blend is -1 or (int)BlendMode.Off)
                Gl.Enable(Gl.Blend);
            Gpu.blend = (int)blend;
            var covers = AlphaIsGlow ? Gl.Zero : Gl.One;
            var glows = AlphaIsGlow ? Gl.SourceAlpha : Gl.Zero;
            switch (blend)
            {
                case BlendMode.Alpha: Gl.BlendFuncSeparate(Gl.SourceAlpha, Gl.OneMinusSourceAlpha, covers, Gl.OneMinusSourceAlpha); break;
                case BlendMode.Additive: Gl.BlendFuncSeparate(Gl.SourceAlpha, Gl.One, glows, Gl.One); break;
                case BlendMode.Premultiplied: Gl.BlendFuncSeparate(Gl.One, Gl.OneMinusSourceAlpha, covers, Gl.OneMinusSourceAlpha); break;
                case BlendMode.Multiply: Gl.BlendFuncSeparate(Gl.DestinationColor, Gl.Zero, Gl.Zero, Gl.One); break;
            }
        }
        if (Gpu.cull != (int)cull)
        {
            Gpu.cull = (int)cull;
            if (cull == CullMode.Off)
            {
                Gl.Disable(Gl.CullFace);
            }
            else
            {
                Gl.Enable(Gl.CullFace);
                // "CullFace" names the switch; which side it drops follows from what counts as the front.
            }
        }
        var front = (cull == CullMode.Front) != mirrored ? Gl.CounterClockwise : Gl.Clockwise;
        if (Gpu.front != front)
        {
            Gpu.front = front;
            Gl.FrontFace(front);
        }
        if (depthTest != (int)test)
        {
            if (depthTest == -1)
                Gl.Enable(Gl.DepthTest);
            depthTest = (int)test;
            Gl.DepthFunc(test switch
            {
                DepthTest.Always => Gl.Always,
                DepthTest.Behind => Gl.Greater,
                DepthTest.Equal => Gl.Equal,
                _ => Gl.LessOrEqual,
            });
        }
        SetDepthWrite(writesDepth);
        if (colorWrite != (writesColor ? 1 : 0))
        {
            colorWrite = writesColor ? 1 : 0;
            var on = (byte)colorWrite;
            Gl.ColorMask(on, on, on, on);
        }
    }

    private static void SetDepthWrite(bool on)
    {
        if (depthWrite == (on ? 1 : 0))
            return;
        depthWrite = on ? 1 : 0;
        Gl.DepthMask((byte)depthWrite);
    }

    public static void SetViewport(int x, int y, int width, int height) => Gl.Viewport(x, y, width, height);

    /// <summary>A slope-scaled depth bias, against shadow acne.</summary>
    public static void SetDepthOffset(float slope, float units)
    {
        if (slope == 0 && units == 0)
        {
            Gl.Disable(Gl.PolygonOffsetFill);
            return;
        }
        Gl.Enable(Gl.PolygonOffsetFill);
        Gl.PolygonOffset(slope, units);
    }

    /// <summary>In pixels from the lower left corner; null is everything.</summary>
    public static void SetScissor((int X, int Y, int Width, int Height)? area)
    {
        if (area is { } a)
        {
            if (!scissor)
                Gl.Enable(Gl.ScissorTest);
            Gl.Scissor(a.X, a.Y, Math.Max(a.Width, 0), Math.Max(a.Height, 0));
        }
        else if (scissor)
        {
            Gl.Disable(Gl.ScissorTest);
        }
        scissor = area != null;
    }

    public static void Clear(Color? color, bool depth)
    {
        var bits = 0u;
        if (color is { } c)
        {
            if (colorWrite != 1)
                Gl.ColorMask(1, 1, 1, 1);
            colorWrite = 1;
            Gl.ClearColor(c.R, c.G, c.B, c.A);
            bits |= Gl.ColorBufferBit;
        }
        if (depth)
        {
            SetDepthWrite(true);
            // Clearing depth alone would have to preserve the stencil bits beside it, pixel by pixel.
            bits |= Gl.DepthBufferBit | Gl.StencilBufferBit;
        }
        if (bits != 0)
            Gl.Clear(bits);
    }

    /// <summary>
    /// Called with each draw. A software renderer fills pixels only after a flush; without one, its cores idle while this thread
    /// prepares all triangles of a pass.
    /// </summary>
    public static void CountTriangles(int triangles)
    {
        if (!IsSoftware || (unflushedTriangles += triangles) < TrianglesPerFlush)
            return;
        unflushedTriangles = 0;
        Gl.Flush();
    }

    private const int TrianglesPerFlush = 8000;
    private static int unflushedTriangles;

    /// <summary>Waits until everything is drawn.</summary>
    public static void Finish() => Gl.Finish();

    /// <summary>Starts an occlusion query.</summary>
    public static int BeginCounting()
    {
        int query;
        Gl.GenQueries(1, &query);
        Gl.BeginQuery(Gl.SamplesPassed, query);
        return query;
    }

    public static long EndCounting(int query)
    {
        uint points;
        Gl.EndQuery(Gl.SamplesPassed);
        Gl.GetQueryObjectuiv(query, Gl.QueryResult, (int*)&points);
        Gl.DeleteQueries(1, &query);
        return points;
    }

    public static void ReadPixels(int x, int y, int width, int height, Span<byte> rgba)
    {
        fixed (byte* to = rgba)
            Gl.ReadPixels(x, y, width, height, Gl.Rgba, Gl.UnsignedByte, to);
    }
}
