namespace Vyr.Ui;

/// <summary>The argument names that callers use most, and the names of the ease types.</summary>
public static class gLiskX
{
    public const string time = "time", speed = "speed", from = "from", to = "to";
    public const string onStart = "onstart", onStartTarget = "onstarttarget", onStartParams = "onstartparams";
    public const string onUpdate = "onupdate", onUpdateTarget = "onupdatetarget", onUpdateParams = "onupdateparams";
    public const string onComplete = "oncomplete", onCompleteTarget = "oncompletetarget", onCompleteParams = "oncompleteparams";
    public const string ignoreTimescale = "ignoretimescale", easeType = "easetype";

    /// <summary>Every ease type that is a curve, so not punch.</summary>
    public static readonly string[] easeTypes = Enum.GetNames<gLisk.EaseType>()[..(int)gLisk.EaseType.punch];

    public static string Ease(gLisk.EaseType type) => type.ToString();
}
