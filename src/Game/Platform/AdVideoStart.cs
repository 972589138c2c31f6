using Vyr.App;

namespace Vyr.Sdk;

/// <summary>Brings up the kit that shows films for a reward; stands in the scene where the program begins.</summary>
public sealed class AdVideoStart : Component
{
    protected override void WhenStarted() => OutsideKits.Ads?.Init(Platform.GetKitSettings().adAppId);
}

public static class AdVideoInterface
{
    public static void Init() { }
    public static void Clear() { }

    /// <summary>Always for a reward, and to be heard.</summary>
    public static void OnPlayADEvent(string _cmd, string _data)
    {
        PlayAd(true, _data, true);
        EngineLog.Info("收到广告播放请求" + _data);
    }

    public static void PlayAd(bool isIncentivizedAd, string userTag, bool isSoundEnabled)
    {
        if (OutsideKits.Ads is not { } kit) return;
        kit.IsSoundOn = isSoundEnabled;
        kit.Play(isIncentivizedAd, userTag);
    }
}
