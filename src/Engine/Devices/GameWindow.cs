using System.Diagnostics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace Engine;

/// <summary>How a window opens.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "";
    public int Width { get; init; } = 1334;
    public int Height { get; init; } = 750;

    /// <summary>The size is that at a desktop scale of 100 %, and shrinks where panels leave less room.</summary>
    public bool FitsDesktop { get; init; }

    /// <summary>The player can't make it smaller; also at a desktop scale of 100 %.</summary>
    public int LeastWidth { get; init; }
    public int LeastHeight { get; init; }

    public bool IsFullScreen { get; init; }
    public bool IsHidden { get; init; }

    public bool VSync { get; init; } = true;
}

/// <summary>The window and the loop that feeds real time to the host. Everything also runs without one.</summary>
public static unsafe class GameWindow
{
    private static string? screenshot;

    public static bool IsOpen { get; private set; }

    /// <summary>Off for frames that are never seen: everything runs, culling included, but nothing is rendered.</summary>
    public static bool IsDrawing { get; set; } = true;

    /// <summary>Set while a window without the focus shows nothing urgent: it is then drawn less often, but runs on as before.</summary>
    public static bool IsIdle { get; set; }

    /// <summary>X11's number of the window, for a program that puts something into it; 0 on other systems.</summary>
    public static nint SystemNumber =>
        (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(DesktopWindow.Handle), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);

    /// <summary>False on a software renderer.</summary>
    public static bool HasGraphicsCard => Gpu.IsPresent && !Gpu.IsSoftware;

    /// <summary>Called when the X server ends, in the middle of a frame. The program ends as soon as it returns.</summary>
    public static Action? WhenLost { get; set; }

    /// <summary>The frame rate cap; 0 for the monitor's rate, which is never exceeded.</summary>
    public static int MostFramesPerSecond { get; set; }

    /// <summary>False, with one log line, when there is no screen or its driver is too old.</summary>
    public static bool Open(WindowOptions options)
    {
        if (IsOpen)
            return true;
        if (DesktopWindow.Open(options) is { } obstacle)
        {
            EngineLog.Error(obstacle);
            return false;
        }
        try
        {
            Gpu.Open();
        }
        catch (PlatformNotSupportedException error)
        {
            EngineLog.Error(error.Message);
            DesktopWindow.Close();
            return false;
        }
        IsOpen = true;
        DesktopWindow.Show(options);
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
        fixed (byte* data = png)
        {
            var image = SDL_LoadPNG_IO(SDL_IOFromConstMem((nint)data, (nuint)png.Length), closeio: true);
            SDL_SetWindowIcon(DesktopWindow.Handle, image);
            SDL_DestroySurface(image);
        }
    }

    /// <summary>Shows a picture at once, outside the frame loop: something to look at while the first frame compiles its shaders.</summary>
    public static void ShowSplash(Texture? picture)
    {
        if (!IsOpen || picture == null)
            return;
        // The window manager has the last word on the size, and says it after the window shows. The driver follows with the next picture.
        lock (SoundOutput.Changing)
            SDL_PumpEvents();
        SDL_GL_SwapWindow(DesktopWindow.Handle);
        TakeSize();
        RenderTexture.Bind(null);
        FrameData.Use(Matrix4x4.Identity);
        Painter.Blit(picture, null);
        SDL_GL_SwapWindow(DesktopWindow.Handle);
    }

    /// <summary>Between a window and the whole screen.</summary>
    public static void ToggleFullScreen()
    {
        if (IsOpen)
            DesktopWindow.ToggleFullScreen();
    }

    public static void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        Input.Device = null;
        Gpu.Close();
        DesktopWindow.Close();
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
        // What happens while the sound system starts or ends is read in the next frame.
        if (SoundOutput.Changing.TryEnter())
        {
            try
            {
                TakeEvents();
            }
            finally
            {
                SoundOutput.Changing.Exit();
            }
        }
        // A script that has replaced the window's devices also controls focus and pause.
        if (Input.Device == null)
            return;
        // Minimised it runs on, or the servers take the player for gone.
        Host.SetPaused(DesktopWindow.Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED));
        Host.SetFocused(DesktopWindow.Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS));
    }

    private static void TakeEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (e.Type is SDL_EVENT_QUIT or SDL_EVENT_WINDOW_CLOSE_REQUESTED)
                Host.Quit();
            else if (e.Type == SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED)
                TakeSize();
            else if (Input.Device is InputWindow device)
                device.Take(e);
        }
    }

    private static void TakeSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(DesktopWindow.Handle, &width, &height);
        Screen.Resize(width, height);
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
        SDL_GL_SwapWindow(DesktopWindow.Handle);
        DrawProfiler.Mark(DrawPart.Present);
    }

    /// <summary>Runs frames in real time until the host is told to quit.</summary>
    public static void Run()
    {
        var clock = Stopwatch.StartNew();
        var last = 0.0;
        var pace = new DrawPace();
        while (!Host.WantsToQuit)
        {
            var now = clock.Elapsed.TotalSeconds;
            IsDrawing = pace.IsDue(now, Host.IsPaused, IsIdle);
            // Who plays with a controller touches neither mouse nor keys.
            if (Host.IsPaused || IsIdle)
                SDL_EnableScreenSaver();
            else
                SDL_DisableScreenSaver();
            Host.Frame(now - last);
            last = now;
            if (IsDrawing)
                DynamicResolution.RecordFrame(clock.Elapsed.TotalSeconds - now);
            var left = 1 / DrawPace.Limit(IsDrawing) - (clock.Elapsed.TotalSeconds - now);
            if (left > 0)
                SDL_DelayPrecise((ulong)(left * 1e9));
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
        var to = new Span<byte>((void*)bitmap.GetPixels(), rows * height);
        for (var y = 0; y < height; y++)
            pixels.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(to[(y * rows)..]);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 90);
        return png.ToArray();
    }
}
