namespace Vyr.Ui;

public sealed partial class gLisk
{
    public enum EaseType
    {
        easeInQuad, easeOutQuad, easeInOutQuad,
        easeInCubic, easeOutCubic, easeInOutCubic,
        easeInQuart, easeOutQuart, easeInOutQuart,
        easeInQuint, easeOutQuint, easeInOutQuint,
        easeInSine, easeOutSine, easeInOutSine,
        easeInExpo, easeOutExpo, easeInOutExpo,
        easeInCirc, easeOutCirc, easeInOutCirc,
        linear,
        spring,
        easeInBounce, easeOutBounce, easeInOutBounce,
        easeInBack, easeOutBack, easeInOutBack,
        easeInElastic, easeOutElastic, easeInOutElastic,
        punch,
    }

    public enum LoopType { none, loop, pingPong }

    /// <summary>The colour of a material that a tween changes, by its name in the shader.</summary>
    public enum NamedValueColor { _Color, _SpecColor, _Emission, _ReflectColor }

    /// <summary>The axes that a relative move or rotation follows.</summary>
    public enum Space { world, self }

    /// <summary>The values of absent arguments.</summary>
    public static class Defaults
    {
        public const float time = 1, delay = 0, lookAhead = 0.05f;
        public const NamedValueColor namedColorValue = NamedValueColor._Color;
        public const LoopType loopType = LoopType.none;
        public const EaseType easeType = EaseType.easeOutExpo;
        public const Space space = Space.self;

        /// <summary>The smoothing time of a follow step: as a fraction of its "time", and in seconds without one.</summary>
        public const float updateTimePercentage = 0.05f, updateTime = 1 * updateTimePercentage;
        public const int cameraFadeDepth = 999999;
        public static readonly Vector3 up = Mathx.Up;
    }
}
