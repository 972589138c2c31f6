-- How a fighter is steered.
NewControlSettingPanel = {}

function NewControlSettingPanel.settings()
  local all = SystemSettings.instance
  return {
    -- Both are read as factors; the sliders stand where the player left them.
    { name = "Setting_Sensitivity", get = function() return all.SettingData.sensitivityVolume end, set = function(value) all.curSensitivityVolume = value end },
    { name = "Setting_Buttons", get = function() return all.SettingData.curButtonSizeVolume end, set = function(value) all.ButtonSizeVolume = value end },
    { name = "Setting_FixedStick", isOn = function() return all.LockLeftJoystickState end, switch = function(isOn) all.LockLeftJoystickState = isOn end },
    { name = "Setting_AimHelp", isOn = function() return all.WeakEnemyLockState end, switch = function(isOn) all.WeakEnemyLockState = isOn end },
  }
end
