/*
 * Checks how the game's options get their defaults, take effect, and are stored and read again.
 * Graphics options go through GameSettingManager and GameSettings to the quality profile and
 * single preferences, whereas SystemSettings keeps the player's choices as one JSON text and tells
 * its listeners. Making a new SystemSettings or calling Initialize again stands for the next start
 * of the game, since both read what was stored. Preferences and quality are static state, which is
 * reset before and after a test.
 */
using static Vyr.Tables.Language;

namespace Vyr.Tests;

public sealed class SettingsTests : IDisposable
{
    // What is a new device's state depends on nothing that ran before.
    public SettingsTests() => StaticState.Reset();

    public void Dispose() => StaticState.Reset();

    [Fact]
    public void ANewDeviceBeginsAtTheBottomAndRemembersWhatIsChosen()
    {
        GameSettings.Initialize();
        Assert.Equal(30, GameSettings.FrameRate);
        Assert.Equal(E_GraphicsQuality.Simple, GameSettings.GraphicsQuality);
        Assert.Equal(E_FXQuality.Low, GameSettings.FXQuality);
        Assert.Equal(E_ShadowQuality.Low, GameSettings.ShadowQuality);
        Assert.Equal("Simple", QualityProfile.Current.Name);
        Assert.Equal(1, Quality.SkippedTextureLevels);
        Assert.Equal(0, Quality.ShadowSize);
        Assert.False(GameSettings.EnableStorm);
        // Defaults are only applied, not stored. A stored value therefore means that somebody
        // chose it.
        Assert.False(Preferences.Has("GraphicsQuality") || Preferences.Has("FrameRate"));
        // The particle count at the lowest quality, kept to show that the later choices raise it.
        var fewest = Quality.Particles;

        GameSettingManager.graphicsQuality = 2;
        GameSettingManager.frameRate = 60;
        GameSettingManager.shadowQuality = 2;
        GameSettingManager.specialEffects = 1;
        Assert.True(Quality.ShadowSize > 0 && Quality.Particles > fewest);
        Assert.Equal("Beautiful", QualityProfile.Current.Name);
        Assert.Equal(0, Quality.SkippedTextureLevels);
        Assert.Equal(60, GameWindow.MostFramesPerSecond);
        Assert.True(GameSettings.EnableStorm);
        // The UI's profile only covers the chosen one for a while: switching it off brings
        // Beautiful back, not the default.
        GameSettings.SetUIGraphicsQuality(true);
        Assert.Equal("UI_Fantastic", QualityProfile.Current.Name);
        GameSettings.SetUIGraphicsQuality(false);
        Assert.Equal("Beautiful", QualityProfile.Current.Name);

        GameSettings.Initialize();
        Assert.Equal((60, E_GraphicsQuality.Beautiful), (GameSettings.FrameRate, GameSettings.GraphicsQuality));
        // 7 is no known quality, so the profile falls back to Simple. The storm is still enabled,
        // so it does not fall back along with the profile.
        Preferences.Set("GraphicsQuality", 7);
        GameSettings.Initialize();
        Assert.Equal(("Simple", true), (QualityProfile.Current.Name, GameSettings.EnableStorm));
    }

    [Theory]
    [InlineData(4096, true, 50, 2400, 8, 8192, 100)]
    [InlineData(4096, true, 50, 2000, 8, 8192, 96.25)]
    [InlineData(1024, false, 25, 1024, 4, 2048, 33)]
    public void DevicesAreScored(int graphics, bool threads, int shaders, int frequency, int count, int memory, float score)
    {
        Device.Hardware = new(graphics, threads, shaders, frequency, count, memory);
        // The first two rows differ only in the frequency: 2000 instead of 2400 costs 3.75 of the
        // 100 points.
        Assert.Equal(score, GameSettings.DeviceScore);
        Assert.Equal($" GM: {graphics} GT: {threads} GS: {shaders} CF: {frequency} CC: {count} CM: {memory}", GameSettings.DeviceInfo);
    }

    [Fact]
    public void SwitchesAreWrittenOnlyWhenTheyDiffer()
    {
        Assert.True(GameSettingManager.openMusic && GameSettingManager.openVideoPanel && !GameSettingManager.openMessagePush);
        // The switch is on by default, so setting it to on is no change and must leave no entry
        // behind.
        GameSettingManager.openVideoPanel = true;
        Assert.False(Preferences.Has("videoPanelOpen"));
        GameSettingManager.openVideoPanel = false;
        // The fallback of 9 is neither on nor off, so a 0 here was really stored.
        Assert.Equal(0, Preferences.GetInt("videoPanelOpen", 9));
        GameSettingManager.openVideoPanel = true;
        Assert.Equal(1, Preferences.GetInt("videoPanelOpen", 9));
        // A stored 2 counts as off, even though music is on when nothing is stored.
        Preferences.Set("music", 2);
        Assert.False(GameSettingManager.openMusic);
    }

    [Fact]
    public void ThePlayersSettingsTellWhoFollowsThemAndAreKeptAtOnce()
    {
        var settings = new SystemSettings();
        Assert.Equal(0.5f, settings.BgmVolume);
        Assert.Equal(1f, settings.VoiceVolume);
        Assert.Equal(1.1f, settings.ButtonSizeVolume);
        Assert.Equal(1, settings.SystemLanguage);
        Assert.Equal(1.0005f, settings.curSensitivityVolume, 5);
        List<object> told = [];
        settings.ChangeBgmVolume.Add(value => told.Add(value));
        settings.ChangeButtonSizeVolume.Add(value => told.Add(value));
        settings.ChangeSystemLanguage.Add(value => told.Add(value));
        settings.ChangeVoiceState.Add(value => told.Add(value));
        // Both assignments receive 0.25, and the list below has it twice: the volume tells its
        // listeners even when the value stays the same. The language does not, because setting it
        // to 1, its default, is missing from the list. The button size is set as 1 but told as
        // 1.2, the size that results from it.
        settings.BgmVolume = settings.BgmVolume = 0.25f;
        settings.ButtonSizeVolume = 1;
        settings.SystemLanguage = 1;
        settings.SystemLanguage = 2;
        settings.VoiceState = true;
        Assert.Equal([0.25f, 0.25f, 1.2f, 2, true], told);
        settings.curSensitivityVolume = 0.1f;
        Assert.Equal(0.3f, settings.curSensitivityVolume);

        Assert.StartsWith("""{"bgmVolume":0.25,"soundEffVolume":0.5,"voiceVolume":1.0,"bgmSwitches":true,""",
            Preferences.GetText("AllSettingsData"));
        // New objects read the text that the setters stored, without any explicit call to save.
        Assert.Equal((2, 0.25f), (new SystemSettings().SystemLanguage, new SystemSettings().BgmVolume));
    }

    [Theory]
    [InlineData("""{"bgmVolume":0.1}""", 0.1f, 1)]
    [InlineData("""{"bgmVol""", 0.5f, 1)]
    [InlineData("null", 0.5f, 1)]
    [Logs("can't be read")]
    public void WhatIsMissingOrBrokenKeepsItsDefault(string stored, float volume, int language)
    {
        // Has to be stored before the object is made, because the constructor reads it. A missing
        // field keeps only its own default, while cut-off JSON and a plain null leave the defaults
        // for everything.
        Preferences.Set("AllSettingsData", stored);
        var settings = new SystemSettings();
        Assert.Equal((volume, language), (settings.BgmVolume, settings.SystemLanguage));
    }

    [Theory]
    [InlineData("LANG=vi_VN.UTF-8", E_LanguageId.Vietnamese)]
    [InlineData("LANG=th_TH LC_MESSAGES= LC_ALL=zh_CN.UTF-8", E_LanguageId.Chinese)]
    [InlineData("LANG=en_US.UTF-8 LANGUAGE=de:id", E_LanguageId.Indonesian)]
    [InlineData("LANG=de_DE.UTF-8 LANGUAGE=", E_LanguageId.English)]
    [InlineData("LC_ALL=C", E_LanguageId.English)]
    public void TheFirstStartSpeaksTheSystemsLanguage(string system, E_LanguageId language)
    {
        // A variable such as "LC_MESSAGES=" gets an empty value, and one that isn't listed gives
        // null; the search has to pass over both. In the rows LC_ALL wins over LANG, and LANGUAGE
        // wins over LANG with the first known entry of its list: "de:id" skips de and gives
        // Indonesian. With nothing known the result is English.
        var variables = system.Split(' ').Select(static one => one.Split('=')).ToDictionary(static one => one[0], static one => one[1]);
        Assert.Equal(language, Vyr.Desktop.FirstSettings.FindLanguage(variables.GetValueOrDefault));
    }

    [Fact]
    public void ANewLanguageReachesEveryPage()
    {
        using var world = new World();
        var page = new SceneObject("Page", UiRoot.Create().Object).Add<Page>();
        new SystemSettings().SystemLanguage = 3;
        Assert.Equal(1, page.Localized);
    }

    private sealed class Page : Component
    {
        public int Localized { get; private set; }

        /// <summary>
        /// Overrides nothing and is called nowhere in this class: the change of language finds it
        /// by its name, so renaming it would break the test.
        /// </summary>
        internal void OnLocalize() => Localized++;
    }
}
