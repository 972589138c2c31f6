-- What is heard, and how loud.
NewVoiceSettingPanel = {}

function NewVoiceSettingPanel.settings()
  local all = SystemSettings.instance
  return {
    {
      name = "Setting_Music",
      get = function() return all.BgmVolume end, set = function(volume) all.BgmVolume = volume end,
      isOn = function() return all.BgmSwitches end, switch = function(isOn) all.BgmSwitches = isOn end,
    },
    {
      name = "Setting_Sounds",
      get = function() return all.SoundEffectVolume end, set = function(volume) all.SoundEffectVolume = volume end,
      isOn = function() return all.SoundEffectSwitches end, switch = function(isOn) all.SoundEffectSwitches = isOn end,
    },
    { name = "Setting_Voices", get = function() return all.VoiceVolume end, set = function(volume) all.VoiceVolume = volume end },
  }
end
