namespace Vyr.Tutorial;

/// <summary>Which tips a lesson has shown, and where on the screen its effects fly to.</summary>
public sealed class NewbieBasicData
{
    // The tips.
    public const string drums = nameof(drums);
    public const string fireLock = nameof(fireLock);
    public const string gas = nameof(gas);
    public const string mine = nameof(mine);
    public const string medicalBox = nameof(medicalBox);
    public const string grenadeBox = nameof(grenadeBox);
    public const string normalBox = nameof(normalBox);
    public const string tent = nameof(tent);
    public const string generator = nameof(generator);
    public const string ioTalent = nameof(ioTalent);
    public const string shieldBuff = nameof(shieldBuff);
    public const string accelerateBuff = nameof(accelerateBuff);
    public const string expUpdate = nameof(expUpdate);
    public const string pickUpGrenade = nameof(pickUpGrenade);
    public const string levelUp = nameof(levelUp);
    public const string expUpdateTips = nameof(expUpdateTips);
    public const string sand = nameof(sand);

    /// <summary>The skills that the tips on buffs are about.</summary>
    public const int ShieldSkillId = 522009, SpeedSkillId = 522010;

    /// <summary>Seconds that a highlight waits for the effect of a tip that has not been shown yet.</summary>
    public const float InvokeTime = 0.8f;

    /// <summary>All tips: the texts above.</summary>
    private static readonly string[] guideItemName =
        [.. typeof(NewbieBasicData).GetFields().Where(field => field.FieldType == typeof(string)).Select(field => field.Name)];

    private static NewbieBasicData? instance_;

    public Vector3 ItemSkillPosition;
    public Vector3 IoTalentPosition;
    public Vector3 BuffPosition;
    public Vector3 PlayerInfoPosition;

    /// <summary>Whether each tip has been shown; null outside a lesson.</summary>
    public Dictionary<string, bool>? guideDic;

    /// <summary>What the device's preferences hold under a tip's key.</summary>
    public enum GuideState
    {
        finish = 0,
    }

    public static NewbieBasicData Instance() => instance_ ??= new();

    public static void Destroy() => instance_ = null;

    /// <param name="isReset">All tips show again, whatever the device remembers.</param>
    public void InitGuideDic(bool isReset) =>
        guideDic = guideItemName.ToDictionary(key => key, key => !isReset && Preferences.GetInt(key, -1) == (int)GuideState.finish);

    public bool CheckFinish(string guideName) => guideDic == null || guideDic.GetValueOrDefault(guideName);

    public bool CheckAllFinish() => guideDic?.ContainsValue(false) != true;

    public void SetGuideItemFinishState(string guideItemName)
    {
        guideDic?[guideItemName] = true;
        Preferences.Set(guideItemName, (int)GuideState.finish);
    }

    /// <summary>Plays a widget's highlight at once, or after the fly-to effect of a tip that has not been shown yet.</summary>
    public void PlayAfterTip(string guideName, Component widget, Action highlight)
    {
        if (CheckFinish(guideName))
            highlight();
        else
            widget.CallLater(InvokeTime, highlight);
    }
}
