using Vyr.App;

namespace Vyr.Sdk;

/// <summary>Initialises the rewarded-video SDK; placed in the start scene.</summary>
public sealed class AdVideoStart : Component
{
    protected override void WhenStarted() => OutsideKits.Ads?.Init(Platform.GetKitSettings().adAppId);
}

public static class AdVideoInterface
{
    public static void Init() { }
    public static void Clear() { }

    /// <summary>Always a rewarded video, with sound.</summary>
    public static void OnPlayADEvent(string _cmd, string _data)
    {
        PlayAd(true, _data, true);
        EngineLog.Info("收到广告播放请求" + _data);
    }

    public static void PlayAd(bool isIncentivizedAd, string userTag, bool isSoundEnabled)
    {
        if (OutsideKits.Ads is not { } kit)
            return;
        kit.IsSoundOn = isSoundEnabled;
        kit.Play(isIncentivizedAd, userTag);
    }
}
