-- What can be played: the modes with their maps and rules, and the search for a match.
PlayPage = Page.new("PlayPage", "UIs/Lobby/Play")

local key = "ChosenMap" -- in the preferences
local ranked, boss = 2, 20 -- a fight type, a mode
local offered = { [1] = true, [ranked] = true, [3] = true, [5] = true, [6] = true } -- fight types that anybody may look for

-- The loading screen's pictures, by mode: what a player will see when the match begins.
local pictures = { [1] = "26", [4] = "28", [5] = "29", [10] = "6", [11] = "6", [13] = "27", [boss] = "Boss" }
local lastTeam = "4" -- also mode 1, but in rounds

local function maps()
  local list = {}
  for _, map in pairs(MapCfgMgr.instance.ItemTableLuaTable) do
    if offered[map.FightType] then list[#list + 1] = map end
  end
  return sorted(list, function(a, b) return a.Id < b.Id end)
end

-- The row of the map table that the player wants to play.
function PlayPage.chosenMap()
  local map = MapCfgMgr.instance:GetConfig(Preferences.GetInt(key, 0))
  return map and offered[map.FightType] and map or maps()[1]
end

function PlayPage.sizeOf(map)
  if map.CampAmount == 2 and map.ModeType ~= boss then return text("Lobby_Players", map.LimitUsers / 2) end
  return text("Lobby_PlayersFree", map.LimitUsers)
end

local function clock(seconds) return string.format("%d:%02d", math.floor(seconds / 60), seconds % 60) end

function PlayPage:built()
  TopbarUI.build(self, "Lobby_ChooseMode")
  self:texts { ["Body/Detail/Start/Label"] = "Lobby_Play" }
  self:click("Body/Detail/Start", self.start)
end

function PlayPage:shown(starts)
  self:label("Body/Detail/Notice").Text = ""
  self:refresh()
  if starts then self:start() end
end

function PlayPage:translated() self:refresh() end

function PlayPage:start()
  MsgM.send("FindMatch", function(answer)
    self:label("Body/Detail/Notice").Text = answer.error and MsgM.reason(answer) or ""
  end, self.chosenMap().Id)
end

function PlayPage:choose(map)
  Preferences.Set(key, map.Id)
  self:refresh()
end

function PlayPage:refresh()
  local chosen = self.chosenMap()
  -- One entry for each mode; its other sizes stand beside the rules.
  local modes, sizes = {}, {}
  for _, map in ipairs(maps()) do
    if not modes[map.ModeName] then
      modes[map.ModeName] = true
      modes[#modes + 1] = map
    end
    if map.ModeName == chosen.ModeName then sizes[#sizes + 1] = map end
  end
  self:rows("Body/Modes", modes, function(row, map)
    local isChosen = map.ModeName == chosen.ModeName
    self:sprite(row, "Icon").SpriteName = "Mode_" .. map.ModeType
    self:sprite(row, "Icon").Color = isChosen and UiTheme.Accent or UiTheme.QuietText
    self:label(row, "Name").Text = map.ModeName
    self:find(row, "Mark"):SetActive(isChosen)
    self:click(row, function() self:choose(map) end)
  end)
  self:showMap(chosen)
  self:rows("Body/Detail/Sizes", sizes, function(row, map)
    local isOpen = map.OpenLv <= Model.instance().player.lv
    local name = map.FightType == ranked and text "Play_Ranked" or self.sizeOf(map)
    self:label(row, "Label").Text = isOpen and name or name .. "\n" .. text("Lobby_OpenAt", map.OpenLv)
    self:label(row, "Label").Color = isOpen and UiTheme.Text or UiTheme.QuietText
    self:find(row, "Mark"):SetActive(map.Id == chosen.Id)
    self:click(row, function() if isOpen then self:choose(map) end end)
  end)
end

function PlayPage:showMap(map)
  local picture = self:find("Body/Detail/Map"):Get(TextureWidget)
  local name = map.ModeType == 1 and map.MatchRound > 1 and lastTeam or pictures[map.ModeType] or pictures[1]
  local texture = EngineUtil.Load("Textures/UI/Loading_" .. name, picture)
  if texture then
    -- A strip as wide as the card, where the people are.
    local part = texture.Width / texture.Height * picture.Size.Y / picture.Size.X
    picture.Part = Rect(0, (1 - part) * 0.3, 1, part)
  end
  self:label("Body/Detail/Name").Text = map.ModeName
  self:label("Body/Detail/Place").Text = map.MapName .. " · " .. map.Info
  for _, rule in pairs(RuleCfgMgr.instance.ItemTableLuaTable) do
    if rule.Title == map.ModeName then self:label("Body/Detail/Rules").Text = rule.WordPara end
  end
  local facts = {
    { "Play_Players", tostring(map.LimitUsers) },
    { "Play_Rounds", tostring(map.MatchRound) },
    { "Play_Time", clock(tonumber(map.ExistSec)) },
    { "Play_Return", map.ReliveTime > 0 and text("Lobby_Seconds", map.ReliveTime) or text "Play_NextRound" },
  }
  self:rows("Body/Detail/Facts", facts, function(row, fact)
    self:label(row, "Label").Text = text(fact[1])
    self:label(row, "Value").Text = fact[2]
  end)
end
