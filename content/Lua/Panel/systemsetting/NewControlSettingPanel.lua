-- How a fighter is steered.
NewControlSettingPanel = {}

function NewControlSettingPanel.settings()
  local all = SystemSettings.instance
  -- The properties read as factors, so a slider takes its position from the stored data.
  local function slider(name, stored, property)
    return { name = name, get = function() return all.SettingData[stored] end, set = function(value) all[property] = value end }
  end
  local function switch(name, property)
    return { name = name, isOn = function() return all[property] end, switch = function(isOn) all[property] = isOn end }
  end
  return {
    slider("Setting_Sensitivity", "sensitivityVolume", "curSensitivityVolume"),
    slider("Setting_Buttons", "curButtonSizeVolume", "ButtonSizeVolume"),
    switch("Setting_AimHelp", "WeakEnemyLockState"),
  }
end
