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

    /// <summary>Whose axes a relative move or turn follows.</summary>
    public enum Space { world, self }

    /// <summary>What holds when an argument is absent.</summary>
    public static class Defaults
    {
        public const float time = 1, delay = 0, lookAhead = 0.05f;
        public const NamedValueColor namedColorValue = NamedValueColor._Color;
        public const LoopType loopType = LoopType.none;
        public const EaseType easeType = EaseType.easeOutExpo;
        public const Space space = Space.self;

        /// <summary>The part of its time that a follow operation smooths over, and the seconds when it has none.</summary>
        public const float updateTimePercentage = 0.05f, updateTime = 1 * updateTimePercentage;
        public const int cameraFadeDepth = 999999;
        public static readonly Vector3 up = Mathx.Up;
    }
}
