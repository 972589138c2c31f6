using Newtonsoft.Json;
using Vyr.Tables;

namespace Vyr.App;

/// <summary>The player's settings as stored: one JSON object with these members.</summary>
public sealed class SystemSettingData
{
    public float bgmVolume = 0.5f;
    public float soundEffVolume = 0.5f;
    public float voiceVolume = 1;
    public bool bgmSwitches = true;
    public bool soundEffSwitches = true;

    /// <summary>The movement stick stays in its place.</summary>
    public bool lockLeftJoystick = true;

    public bool weakEnemyLock = true;
    public float curButtonSizeVolume = 0.5f;
    public float sensitivityVolume = 0.667f;
    public int curLang = Language.DefaultLanguageId;
    public bool isGoogleGameAutoLogin = true;
}

/// <summary>The player's live settings, each with a change signal. Every change is stored at once.</summary>
public sealed class SystemSettings : CSingleton<SystemSettings>
{
    private const string Key = "AllSettingsData";

    public SystemSettings() => SettingData = Read();

    public SystemSettingData SettingData { get; set; }

    public Signal<float> ChangeBgmVolume => field ??= new();
    public Signal<float> ChangeSoundEffVolume => field ??= new();
    public Signal<float> ChangeVoiceVolume => field ??= new();
    public Signal<bool> ChangeBgmSwitches => field ??= new();
    public Signal<bool> ChangeSoundEffSwitches => field ??= new();
    public Signal<bool> ChangeLeftJoystick => field ??= new();
    public Signal<bool> ChangeVoiceState => field ??= new();
    public Signal<bool> ChangeNewbieEnemyLock => field ??= new();
    public Signal<float> ChangeButtonSizeVolume => field ??= new();
    public Signal<int> ChangeSystemLanguage => field ??= new();

    public float BgmVolume
    {
        get => SettingData.bgmVolume;
        set => Keep(ChangeBgmVolume, SettingData.bgmVolume = value);
    }

    public bool BgmSwitches
    {
        get => SettingData.bgmSwitches;
        set => Keep(ChangeBgmSwitches, SettingData.bgmSwitches = value);
    }

    public float SoundEffectVolume
    {
        get => SettingData.soundEffVolume;
        set => Keep(ChangeSoundEffVolume, SettingData.soundEffVolume = value);
    }

    public bool SoundEffectSwitches
    {
        get => SettingData.soundEffSwitches;
        set => Keep(ChangeSoundEffSwitches, SettingData.soundEffSwitches = value);
    }

    public float VoiceVolume
    {
        get => SettingData.voiceVolume;
        set => Keep(ChangeVoiceVolume, SettingData.voiceVolume = value);
    }

    public bool VoiceState
    {
        set => ChangeVoiceState.Raise(value);
    }

    public bool LockLeftJoystickState
    {
        get => SettingData.lockLeftJoystick;
        set => Keep(ChangeLeftJoystick, SettingData.lockLeftJoystick = value);
    }

    public bool WeakEnemyLockState
    {
        get => SettingData.weakEnemyLock;
        set => Keep(ChangeNewbieEnemyLock, SettingData.weakEnemyLock = value);
    }

    /// <summary>Set as the slider's value, read as the factor on the turn speed.</summary>
    public float curSensitivityVolume
    {
        get => SettingData.sensitivityVolume < 0.2f ? 0.3f : SettingData.sensitivityVolume * 1.5f;
        set
        {
            SettingData.sensitivityVolume = value;
            UpdateAllSettingData();
        }
    }

    /// <summary>Set as the slider's value, read and signalled as the buttons' scale.</summary>
    public float ButtonSizeVolume
    {
        get => 1 + 0.2f * SettingData.curButtonSizeVolume;
        set
        {
            SettingData.curButtonSizeVolume = value;
            Keep(ChangeButtonSizeVolume, ButtonSizeVolume);
        }
    }

    public int SystemLanguage
    {
        get => SettingData.curLang;
        set
        {
            if (SettingData.curLang == value)
                return;
            Keep(ChangeSystemLanguage, SettingData.curLang = value);
            foreach (var root in UiRoot.All.ToArray())
                root.Object.Broadcast<object?>("OnLocalize", null);
        }
    }

    public bool GoogleGameAutoLogin
    {
        get => SettingData.isGoogleGameAutoLogin;
        set
        {
            SettingData.isGoogleGameAutoLogin = value;
            UpdateAllSettingData();
        }
    }

    public void UpdateAllSettingData() => Preferences.Set(Key, JsonConvert.SerializeObject(SettingData));

    private void Keep<T>(Signal<T> signal, T value)
    {
        UpdateAllSettingData();
        signal.Raise(value);
    }

    private static SystemSettingData Read()
    {
        try
        {
            return Preferences.Has(Key) ? JsonConvert.DeserializeObject<SystemSettingData>(Preferences.GetText(Key)) ?? new() : new();
        }
        catch (JsonException error)
        {
            EngineLog.Error($"The settings can't be read and start anew: {error.Message}");
            return new();
        }
    }
}
