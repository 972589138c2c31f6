using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Engine;

/// <summary>How a window opens.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "";
    public int Width { get; init; } = 1334;
    public int Height { get; init; } = 750;
    public bool IsFullScreen { get; init; }
    public bool IsResizable { get; init; } = true;
    public bool IsHidden { get; init; }

    public bool VSync { get; init; } = true;
}

/// <summary>The window and the loop that feeds real time to the host. Everything also runs without one.</summary>
public static class GameWindow
{
    private static string? screenshot;
    private static nint screen;

    public static bool IsOpen { get; private set; }

    /// <summary>Off for frames that are never seen: everything runs, culling included, but nothing is rendered.</summary>
    public static bool IsDrawing { get; set; } = true;

    /// <summary>False on a software renderer.</summary>
    public static bool HasGraphicsCard => Gpu.IsPresent && !Gpu.IsSoftware;

    /// <summary>The frame rate cap; 0 for none.</summary>
    public static int MostFramesPerSecond { get; set; }

    /// <summary>False, with one log line, when there is no screen or its driver is too old.</summary>
    public static bool Open(WindowOptions options)
    {
        if (IsOpen)
            return true;
        // Without a screen the library does not fail but crash.
        if (OperatingSystem.IsLinux() && IsEmpty("WAYLAND_DISPLAY") && (IsEmpty("DISPLAY") || !AnswersOnDisplay()))
        {
            EngineLog.Error("There is no screen to open a window on");
            return false;
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        var flags = default(ConfigFlags);
        if (options.IsResizable)
            flags |= ConfigFlags.ResizableWindow;
        if (options.VSync)
            flags |= ConfigFlags.VSyncHint;
        if (options.IsHidden)
            flags |= ConfigFlags.HiddenWindow;
        if (options.IsFullScreen)
            flags |= ConfigFlags.FullscreenMode;
        Raylib.SetConfigFlags(flags);
        // A virtual X server resets when its last client leaves, and refuses connections meanwhile.
        for (var tries = 0; tries < 5 && !Raylib.IsWindowReady(); tries++)
        {
            if (tries > 0)
                Thread.Sleep(100);
            Raylib.InitWindow(options.Width, options.Height, options.Title);
        }
        if (!Raylib.IsWindowReady())
        {
            EngineLog.Error("No window could be opened");
            return false;
        }
        Raylib.SetExitKey(KeyboardKey.Null);
        try
        {
            Gpu.Open();
        }
        catch (Exception error) when (error is PlatformNotSupportedException or DllNotFoundException)
        {
            EngineLog.Error(error.Message);
            Raylib.CloseWindow();
            return false;
        }
        IsOpen = true;
        Shader.SetGlobalKeyword("FINE", !Gpu.IsSoftware);
        TakeSize();
        Input.Device = new InputWindow();
        return true;
    }

    /// <summary>The picture that the system shows for the window: the bytes of a PNG file.</summary>
    public static void SetIcon(byte[] png)
    {
        if (!IsOpen)
            return;
        var image = Raylib.LoadImageFromMemory(".png", png);
        Raylib.SetWindowIcon(image);
        Raylib.UnloadImage(image);
    }

    /// <summary>Shows a picture at once, outside the frame loop: something to look at while the first frame compiles its shaders.</summary>
    public static void ShowSplash(Texture? picture)
    {
        if (!IsOpen || picture == null)
            return;
        RenderTexture.Bind(null);
        FrameData.Use(Matrix4x4.Identity);
        Painter.Blit(picture, null);
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Between a window and the whole screen.</summary>
    public static void ToggleFullScreen()
    {
        if (!IsOpen)
            return;
        Raylib.ToggleBorderlessWindowed();
        TakeSize();
    }

    /// <summary>The connection stays open, so that a virtual X server does not reset before the window opens.</summary>
    private static bool AnswersOnDisplay()
    {
        try
        {
            for (var tries = 0; tries < 5 && screen == 0; tries++)
            {
                if (tries > 0)
                    Thread.Sleep(100);
                screen = XOpenDisplay(0);
            }
            return screen != 0;
        }
        catch (DllNotFoundException)
        {
            return true; // No X11: the window library may still find another backend.
        }
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(nint name);

    private static bool IsEmpty(string variable) => string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));

    public static void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        Input.Device = null;
        Gpu.Close();
        Raylib.CloseWindow();
    }

    /// <summary>Called for each new world, which starts without systems.</summary>
    internal static void Attach()
    {
        Host.Attach(FramePhase.Input, ReadEvents);
        Host.Attach(FramePhase.Present, Present);
    }

    private static void ReadEvents()
    {
        if (!IsOpen)
            return;
        ShortClicks.Peek();
        Raylib.PollInputEvents();
        if (Raylib.IsWindowResized())
            TakeSize();
        // A script that has replaced the window's devices also controls focus and pause.
        if (Input.Device != null)
        {
            Host.SetPaused(Raylib.IsWindowMinimized());
            Host.SetFocused(Raylib.IsWindowFocused());
        }
        if (Raylib.WindowShouldClose())
            Host.Quit();
    }

    private static void TakeSize()
    {
        Screen.Width = Raylib.GetRenderWidth();
        Screen.Height = Raylib.GetRenderHeight();
    }

    private static void Present()
    {
        if (!IsOpen || !IsDrawing)
            return;
        if (screenshot is { } path)
        {
            screenshot = null;
            File.WriteAllBytes(path, Capture());
        }
        Raylib.SwapScreenBuffer();
        DrawProfiler.Mark(DrawPart.Present);
    }

    /// <summary>Runs frames in real time until the host is told to quit.</summary>
    public static void Run()
    {
        var clock = Stopwatch.StartNew();
        var last = 0.0;
        while (!Host.WantsToQuit)
        {
            var now = clock.Elapsed.TotalSeconds;
            Host.Frame(now - last);
            last = now;
            DynamicResolution.RecordFrame(clock.Elapsed.TotalSeconds - now);
            if (MostFramesPerSecond <= 0)
                continue;
            var left = 1.0 / MostFramesPerSecond - (clock.Elapsed.TotalSeconds - now);
            if (left > 0)
                Raylib.WaitTime(left);
        }
    }

    /// <summary>Writes the next finished frame to a PNG file.</summary>
    public static void Screenshot(string path) => screenshot = path;

    /// <summary>What has been drawn to the screen in this frame, as PNG.</summary>
    public static byte[] Capture()
    {
        int width = Screen.PixelWidth, height = Screen.PixelHeight;
        var pixels = new byte[width * height * 4];
        RenderTexture.Bind(null);
        Gpu.ReadPixels(0, 0, width, height, pixels);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var rows = bitmap.GetPixelSpan().Length / height;
        unsafe
        {
            var to = new Span<byte>((void*)bitmap.GetPixels(), rows * height);
            for (var y = 0; y < height; y++)
                pixels.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(to[(y * rows)..]);
        }
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 90);
        return png.ToArray();
    }
}
