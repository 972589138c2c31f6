-- Language, picture and account.
NewBasicSettingPanel = {}

-- 0 follows the monitor.
local rates = { 0, 30, 60, 120 }

local function named(...)
  local keys = { ... }
  return function()
    local names = {}
    for i, key in ipairs(keys) do names[i] = text(key) end
    return names
  end
end

local function languages()
  return sorted(LanguageConfigCfgMgr.instance.ItemTableLuaTable, function(a, b) return a.Value < b.Value end)
end

-- The name to sign in with. Those that the game gives to guests are no words, and of no use to them.
local function accountName()
  local name = Model.instance().userName
  return name:match "^%w+$" or text "Setting_Guest"
end

local function logOut()
  local function confirmed() NetController.Instance:SignOut() end
  PopupM.ShowBoolDialog(text "Setting_LogOut", text "Setting_LogOutAsk", text "Setting_LogOut", text "Popup_02", confirmed, nil)
end

function NewBasicSettingPanel.settings(isInBattle)
  local settings = {
    {
      name = "Setting_Language", isForLobby = true,
      choices = function()
        local names = {}
        for i, language in ipairs(languages()) do names[i] = language.Name end
        return names
      end,
      get = function() return SystemSettings.instance.SystemLanguage end,
      set = function(i) SystemSettings.instance.SystemLanguage = i end,
    },
    {
      name = "Setting_Quality", choices = named("Quality_Low", "Quality_Middle", "Quality_High", "Quality_Best"),
      get = function() return GameSettingManager.graphicsQuality end,
      set = function(i) GameSettingManager.graphicsQuality = i end,
    },
    {
      name = "Setting_Shadows", choices = named("Quality_Low", "Quality_Middle", "Quality_High", "Quality_Best"),
      get = function() return GameSettingManager.shadowQuality end,
      set = function(i) GameSettingManager.shadowQuality = i end,
    },
    {
      name = "Setting_Effects", choices = named("Quality_Low", "Quality_Middle", "Quality_High"),
      get = function() return GameSettingManager.specialEffects end,
      set = function(i) GameSettingManager.specialEffects = i end,
    },
    {
      name = "Setting_FrameRate",
      choices = function() return { text "Setting_MonitorRate", "30", "60", "120" } end,
      get = function()
        for i, rate in ipairs(rates) do
          if rate >= GameSettingManager.frameRate then return i - 1 end
        end
        return #rates - 1
      end,
      set = function(i) GameSettingManager.frameRate = rates[i + 1] end,
    },
    {
      title = function() return text("Setting_Account", accountName()) end, isForLobby = true,
      button = "Setting_LogOut", act = logOut,
    },
  }
  -- Language and account wait for the lobby: the HUD takes its texts once, and signing out would abandon the battle.
  local shown = {}
  for _, setting in ipairs(settings) do
    if not (isInBattle and setting.isForLobby) then shown[#shown + 1] = setting end
  end
  return shown
end
