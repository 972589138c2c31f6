-- The settings page. Its tabs declare the settings; this page draws them.
NewSystemSettingUI = Page.new("NewSystemSettingUI", "UIs/Lobby/Settings")

local parts = { { "Basic", "Setting_General" }, { "Control", "Setting_Controls" }, { "Voice", "Setting_Sound" } }
local lists, tab

-- Called by the client: battles open the second tab.
function NewSystemSettingUI.ShowFrame(parent, part) NewSystemSettingUI:open(part) end

-- Each setting is a table: its key as "name", and "get" and "set", for a slider from 0 to 1. With "choices", a function that gives their
-- texts, "get" and "set" count them from 0. "isOn" and "switch" add a switch; "button" gives a caption and "act" what it does.
function NewSystemSettingUI:built()
  TopbarUI.build(self, "Lobby_Settings")
  self:texts { ["Leave/Label"] = "Setting_Leave" }
  self:click("Leave", function()
    -- The training camp has no battle to give up.
    if CUIOperatePanel.instance then CUIOperatePanel.instance:onExitBattle() else TrainingCampUnit.Leave() end
  end)
  self:on("LuaBattleEnd", self.close)
  -- Each scene creates the page again.
  local isInBattle = Scene.Find("BattleUI Root") ~= nil
  self:find("Leave"):SetActive(isInBattle)
  self:find("Top/Purse"):SetActive(not isInBattle)
  self:find("Curtain"):SetActive(isInBattle)
  lists = {
    Basic = NewBasicSettingPanel.settings(isInBattle),
    Voice = NewVoiceSettingPanel.settings(),
    Control = NewControlSettingPanel.settings(),
  }
  for part, settings in pairs(lists) do
    self:rows("Body/" .. part, settings, function(row, setting)
      setting.row = row
      self:bind(setting)
    end)
  end
end

function NewSystemSettingUI:shown(part)
  tab = parts[part] and part or 1
  self:refresh()
end

function NewSystemSettingUI:translated() self:refresh() end

function NewSystemSettingUI:bind(setting)
  local function control(name, class, isUsed)
    local object = setting.row:Find(name)
    object:SetActive(isUsed)
    return object, object:Get(class)
  end
  local object, switch = control("Switch", Toggle, setting.isOn ~= nil)
  self.panel:AddOnChange(object, switch.Changed, function() setting.switch(switch.Value) end)
  local object, slider = control("Slider", Slider, setting.get ~= nil and not setting.choices)
  self:find(setting.row, "Value"):SetActive(object.ActiveSelf)
  if not setting.get then setting.row:Find("Switch").LocalPosition = Vector3(438, 0, 0) end
  self.panel:AddOnChange(object, slider.Changed, function()
    setting.set(slider.Value)
    self:showPercent(setting)
  end)
  local object, choice = control("Choice", PopupList, setting.choices ~= nil)
  self.panel:AddOnChange(object, choice.Changed, function()
    if choice.Index >= 0 and choice.Index ~= setting.get() then setting.set(choice.Index) end
  end)
  local object = control("Button", Button, setting.act ~= nil)
  self:click(object, function() setting.act() end)
end

function NewSystemSettingUI:refresh()
  local names = {}
  for i, part in ipairs(parts) do
    names[i] = text(part[2])
    self:find("Body/" .. part[1]):SetActive(i == tab)
  end
  self:find("Body/Keys"):SetActive(parts[tab][1] == "Control")
  TabhostUI.show(self, "Body/Tabs", names, tab, function(_, i)
    tab = i
    self:refresh()
  end)
  for _, setting in ipairs(lists[parts[tab][1]]) do self:showSetting(setting) end
end

-- Switches and sliders don't report what is only shown: music that is switched on starts again.
function NewSystemSettingUI:showSetting(setting)
  local row = setting.row
  self:label(row, "Name").Text = setting.title and setting.title() or text(setting.name)
  if setting.isOn then row:Find("Switch"):Get(Toggle):Set(setting.isOn(), false) end
  if setting.act then self:label(row, "Button/Label").Text = text(setting.button) end
  if setting.choices then
    local choice = row:Find("Choice"):Get(PopupList)
    choice.Items:Clear()
    for _, item in ipairs(setting.choices()) do choice.Items:Add(item) end
    choice.Index = setting.get()
  elseif setting.get then
    row:Find("Slider"):Get(Slider):Set(setting.get(), false)
    self:showPercent(setting)
  end
end

function NewSystemSettingUI:showPercent(setting)
  self:label(setting.row, "Value").Text = math.floor(setting.get() * 100 + 0.5) .. "%"
end
