namespace Vyr.App;

public enum E_GraphicsQuality { Simple, Good, Beautiful, Fantastic, UI_Fantastic, Invalid }
public enum E_FXQuality { Low, Medium, High, Invalid }
public enum E_ShadowQuality { Low, Middle, High, Amazing, Invalid }

/// <summary>The quality settings: frame rate, graphics, effects and shadows, each stored under its own key.</summary>
public static class GameSettings
{
    private static int frameRate = -1;
    private static E_GraphicsQuality graphicsQuality = E_GraphicsQuality.Invalid;
    private static E_FXQuality fxQuality = E_FXQuality.Invalid;
    private static E_ShadowQuality shadowQuality = E_ShadowQuality.Invalid;

    public static int defaultFrameRate { get; private set; } = 60;
    public static E_GraphicsQuality defaultGraphicsQuality { get; private set; } = E_GraphicsQuality.Fantastic;
    public static E_GraphicsQuality defaultUIGraphicsQuality { get; } = E_GraphicsQuality.UI_Fantastic;
    public static E_FXQuality defaultFXQuality { get; private set; } = E_FXQuality.High;
    public static E_ShadowQuality defaultShadowQuality { get; private set; } = E_ShadowQuality.Amazing;

    /// <summary>0 follows the monitor.</summary>
    public static int FrameRate
    {
        get => frameRate;
        set
        {
            if (frameRate == value)
                return;
            GameWindow.MostFramesPerSecond = frameRate = value;
            Preferences.Set("FrameRate", value);
        }
    }

    public static E_GraphicsQuality GraphicsQuality
    {
        get => graphicsQuality;
        set
        {
            if (graphicsQuality == value)
                return;
            SetGraphicsQuality(graphicsQuality = value);
            Preferences.Set("GraphicsQuality", (int)value);
        }
    }

    /// <summary>Particle counts change at once; other parts of an effect read it when they are created.</summary>
    public static E_FXQuality FXQuality
    {
        get => fxQuality;
        set
        {
            if (fxQuality == value)
                return;
            fxQuality = value;
            ApplyEffectsAndShadows();
            Preferences.Set("FXQuality", (int)value);
        }
    }

    /// <summary>The sun's shadow changes at once; fighters' shadows read it when they are created.</summary>
    public static E_ShadowQuality ShadowQuality
    {
        get => shadowQuality;
        set
        {
            if (shadowQuality == value)
                return;
            shadowQuality = value;
            ApplyEffectsAndShadows();
            Preferences.Set("ShadowQuality", (int)value);
        }
    }

    public static bool EnableStorm => graphicsQuality > E_GraphicsQuality.Good;

    /// <summary>Loads the player's choices; a new player starts on the lowest tier.</summary>
    public static void Initialize()
    {
        GetDefaultSettings();
        frameRate = Preferences.GetInt("FrameRate", defaultFrameRate);
        graphicsQuality = (E_GraphicsQuality)Preferences.GetInt("GraphicsQuality", (int)defaultGraphicsQuality);
        fxQuality = (E_FXQuality)Preferences.GetInt("FXQuality", (int)defaultFXQuality);
        shadowQuality = (E_ShadowQuality)Preferences.GetInt("ShadowQuality", (int)defaultShadowQuality);
        GameWindow.MostFramesPerSecond = frameRate;
        SetGraphicsQuality(graphicsQuality);
        ApplyEffectsAndShadows();
    }

    /// <summary>Picks the tiers that suit this machine, until the player chooses.</summary>
    public static void ChooseSuitable() => (GraphicsQuality, FXQuality, ShadowQuality) = GameWindow.HasGraphicsCard
        ? (E_GraphicsQuality.Fantastic, E_FXQuality.High, E_ShadowQuality.Amazing)
        : (E_GraphicsQuality.Good, E_FXQuality.Medium, E_ShadowQuality.Middle);

    private static void ApplyEffectsAndShadows()
    {
        Quality.Particles = fxQuality switch { <= E_FXQuality.Low => 0.4f, E_FXQuality.Medium => 0.7f, _ => 1 };
        (Quality.ShadowSize, Quality.ShadowDistance) = shadowQuality switch
        {
            <= E_ShadowQuality.Low => (0, 0),
            E_ShadowQuality.Middle => (2048, 30),
            E_ShadowQuality.High => (3072, 40),
            _ => (4096, 60),
        };
    }

    public static void GetDefaultSettings()
    {
        defaultFrameRate = 30;
        defaultGraphicsQuality = E_GraphicsQuality.Simple;
        defaultFXQuality = E_FXQuality.Low;
        defaultShadowQuality = E_ShadowQuality.Low;
    }

    /// <summary>Applies a tier without storing it.</summary>
    public static void SetGraphicsQuality(E_GraphicsQuality quality)
    {
        Device.SleepTimeout = -1;
        SetShaderQuality(quality);
        QualityProfile.Of(quality).Apply();
    }

    /// <summary>The lobby draws little, so it can afford a higher tier.</summary>
    public static void SetUIGraphicsQuality(bool enter) => SetGraphicsQuality(enter ? defaultUIGraphicsQuality : graphicsQuality);

    public static void SetShaderQuality(E_GraphicsQuality quality) =>
        Shader.SetGlobalKeyword("RECEIVES_DYNAMICSHADOWS_ON", quality > E_GraphicsQuality.Good);

    /// <summary>0 to 100.</summary>
    public static float DeviceScore
    {
        get
        {
            var device = Device.Hardware;
            return Math.Min(1f, device.GraphicsMemory / 2048f) * 35
                + (device.IsMultiThreaded ? 5 : 0)
                + (device.ShaderLevel >= 30 ? 10 : 0)
                + Math.Min(35f, device.ProcessorFrequency * device.ProcessorCount / 1024f * 2)
                + Math.Min(1f, device.SystemMemory / 4096f) * 15;
        }
    }

    public static string DeviceInfo
    {
        get
        {
            var (graphics, isMultiThreaded, shaders, frequency, count, memory) = Device.Hardware;
            return $" GM: {graphics} GT: {isMultiThreaded} GS: {shaders} CF: {frequency} CC: {count} CM: {memory}";
        }
    }
}
