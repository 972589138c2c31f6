-- What can be played: the modes with their maps and rules, and the search for a match.
PlayPage = Page.new("PlayPage", "UIs/Lobby/Play")

local key = "ChosenMap" -- in the preferences: a row of the map table, or "brawl"
local brawl = -1
local ranked, boss = EnumToInt(FightMode.Rank), EnumToInt(BattleMode.BossMode)
local brawlPicture = "3" -- a loading picture, like those of the modes

-- The training camps, as the map table orders them, need no room. "schedule" is their letter in the names of the global values.
local camps = { { size = "Play_Easy", schedule = "L" }, { size = "Play_Medium", schedule = "N" } }
local campWaves = 20

-- While the lobby looks for a match: { since, players, seats, isStarting }.
local search
local standing
local newcomerMaps = {} -- by the id of an offered row as text: the row that is played in its place
local looksAt -- the id of the offer that the page shows; PLAY on this page makes it the chosen one

local function rulesOf(map)
  for _, rule in pairs(RuleCfgMgr.instance.ItemTableLuaTable) do
    if rule.Title == map.ModeName then return fill(rule.WordPara, map.MatchKNum) end
  end
  return ""
end

-- The number of a loading picture, the row's own or else its mode's: what a player will see when the match begins.
local function pictureOf(map)
  local pictures = "," .. GlobalVarCfgMgr.instance:GetConfig("PLAY_PICTURES").VString
  return pictures:match("," .. map.Id .. ":(%d+)") or pictures:match("," .. map.ModeType .. ":(%d+)")
end

-- Last Team is a Team Battle by its mode, and has the sign of another.
local function signOf(map)
  local isLastTeam = map.ModeType == EnumToInt(BattleMode.HeadMode) and map.MatchRound > 1
  return "Mode_" .. (isLastTeam and EnumToInt(BattleMode.TeamMode) or map.ModeType)
end

-- "map" is the row that will be played, "asksFor" the one that the lobby knows the offer by.
local function offerOf(map)
  local picture = pictureOf(map)
  local played = MapCfgMgr.instance:GetConfig(newcomerMaps[tostring(map.Id)] or map.Id)
  local rules = rulesOf(played)
  if map.ModeType == boss then
    local number = Model.instance().TodaysBoss
    picture = "Boss" .. (number > 1 and number or "")
    rules = "[FFB826]" .. text(string.format("BossName_%02d", number)) .. "[-]\n" .. rules
  end
  return {
    id = map.Id, asksFor = map.Id, map = played, name = map.ModeName, icon = signOf(map), picture = picture, rules = rules,
  }
end

-- Everything that can be asked for: the rows of the map table, the day's brawl, the training camps and the lessons.
local function offers()
  local list = {}
  for _, map in pairs(MapCfgMgr.instance.ItemTableLuaTable) do
    if map.IsOffered then list[#list + 1] = offerOf(map) end
  end
  table.sort(list, function(a, b) return a.id < b.id end)
  for _, day in each(Model.instance().BrawlDataList or {}) do
    if day.IsToday then
      local row, map = BrawlMapCfgMgr.instance:GetConfig(day.BrawlId), MapCfgMgr.instance:GetConfig(MapVo.TeamBattle)
      list[#list + 1] = {
        id = brawl, asksFor = map.Id, map = map, brawl = row, name = text "Play_Brawl", icon = "Brawl_" .. row.ImgId, picture = brawlPicture,
        rules = "[FFB826]" .. row.Name .. "[-] · " .. text(row.Intro1) .. "\n" .. rulesOf(map),
      }
    end
  end
  for i, map in each(MapCfgMgr.instance:GetConfigListByModeType(EnumToInt(BattleMode.TestMode))) do
    list[#list + 1] = {
      id = map.Id, map = map, camp = camps[i + 1], name = text "Lobby_Training", icon = "Mode_" .. map.ModeType, rules = text "Rule_camp_Text",
    }
  end
  -- The two tutorials have modes of their own; the duel shares the first one's.
  local lessons = MapCfgMgr.instance:GetConfigByFightType(EnumToInt(FightMode.NewcomerGuide))
  lessons[#lessons + 1] = MapCfgMgr.instance:GetConfig(MapVo.GuideBattle)
  for lesson, map in ipairs(lessons) do
    list[#list + 1] = {
      id = map.Id, map = map, lesson = lesson, name = text "Lobby_Lessons", icon = "Book", rules = text("Lesson_Text" .. lesson),
    }
  end
  return list
end

local function isOpen(offer) return offer.map.OpenLv <= Model.instance().player.lv end

local function find(id, list)
  for _, offer in ipairs(list) do
    if offer.id == id and isOpen(offer) then return offer end
  end
  return list[1]
end

-- What PLAY in the lobby starts: never a lesson, which is played once.
function PlayPage.chosen()
  local list = offers()
  local offer = find(Preferences.GetInt(key, 0), list)
  return offer.lesson and list[1] or offer
end

function PlayPage.sizeOf(offer)
  local map = offer.map
  if offer.camp then return text(offer.camp.size) end
  if offer.lesson then return text("Lesson_Name" .. offer.lesson) end
  if map.FightType == ranked then return text "Play_Ranked" end
  if map.CampAmount == 2 and map.ModeType ~= boss then return text("Lobby_Players", map.LimitUsers / 2) end
  return text("Lobby_PlayersFree", map.LimitUsers)
end

function PlayPage:built()
  TopbarUI.build(self, "Lobby_ChooseMode")
  self:click("Body/Detail/Start", function() if search then self:cancel() else self:start() end end)
  self:on("LuaNotifyNewMatchRoom", self.countPlayers)
  self:on("LuaRoomUpdate", self.countPlayers)
  self:on("RoomBattleStart", function()
    search = { since = Clock.RealTime, isStarting = true }
    self:showSearch()
  end)
  self:on("LeaveRoom", function(notice) -- also comes unasked, when a match can't start
    if notice.reason then self:endSearch(text("ErrorList_" .. notice.reason)) end
  end)
  self:on("GetBrawlData", self.refresh) -- at midnight
  -- The lobby frees the seat of a player who is disconnected.
  self:on("connect_battleserver_fail", function() if search then self:endSearch(text "Play_BrokenOff") end end)
end

function PlayPage:shown(starts)
  standing, looksAt = nil, self.chosen().id
  self:endSearch()
  self:refresh()
  MsgM.ask("GetNewcomerMaps", function(answer)
    newcomerMaps = answer.maps
    if self:isSeen() then self:refresh() end
  end)
  if starts then self:start() end
end

function PlayPage:translated() self:refresh() end

function PlayPage:closed()
  if search and not search.isStarting then self:cancel() end
end

-- Searching

function PlayPage:start()
  local offer = find(looksAt, offers())
  if offer.lesson then return GuideBattleOperate.play(offer.lesson) end
  Preferences.Set(key, offer.id)
  if offer.camp then return TrainingCampUnit.Load(offer.id, offer.map.MapId) end
  if not NetController.Instance.isConnected then return self:endSearch(text "Play_BrokenOff") end
  BattleRoomDataCtrl.instance() -- hears the room's notices; a failed battle has taken the last one with it
  search = { since = Clock.RealTime, players = 1, seats = offer.map.LimitUsers }
  MsgM.send("FindMatch", function(answer)
    if answer.error then self:endSearch(MsgM.reason(answer)) end
  end, offer.asksFor, offer.brawl and offer.brawl.Id or 0)
  self:animate(math.huge, function() if search then self:showSearch() end end)
end

-- The lobby refuses if the battle has started meanwhile; then the player joins it.
function PlayPage:cancel()
  if search.isStarting then return end
  MsgM.send("LeaveRoom", function(answer)
    if not answer.error then self:endSearch() end
  end)
end

function PlayPage:endSearch(reason)
  search = nil
  if not self.isBuilt then return end
  self:showSearch()
  self:label("Body/Detail/Notice").Text = type(reason) == "string" and reason or ""
end

function PlayPage:countPlayers()
  if not search then return end
  search.players = 0
  for _, seat in each(BattleRoomDataCtrl.instance().Data.Seats) do
    if seat.Status ~= 0 then search.players = search.players + 1 end
  end
end

function PlayPage:showSearch()
  local button = self:find("Body/Detail/Start")
  self:accent(button, not search)
  self:label(button, "Label").Text = text(not search and "Lobby_Play" or search.isStarting and "Lobby_Ready" or "Popup_02")
  if not search then return end
  self:label("Body/Detail/Notice").Text = search.isStarting and text "Play_Entering"
    or text("Lobby_Searching", minutes(math.floor(Clock.RealTime - search.since)))
      .. "\n[96A4BC]" .. text("Play_Waiting", search.players, search.seats)
end

-- Looking around

function PlayPage:look(offer)
  if search then return end
  looksAt = offer.id
  self:endSearch()
  self:refresh()
end

function PlayPage:refresh()
  local list = offers()
  local seen = find(looksAt, list)
  -- One entry for each mode; its other sizes stand beside the rules.
  local modes, sizes = {}, {}
  for _, offer in ipairs(list) do
    if not modes[offer.name] then
      modes[offer.name] = true
      modes[#modes + 1] = offer
    end
    if offer.name == seen.name then sizes[#sizes + 1] = offer end
  end
  self:rows("Body/Modes", modes, function(row, offer)
    local isSeen = offer.name == seen.name
    self:sprite(row, "Icon").SpriteName = offer.icon
    self:sprite(row, "Icon").Color = isSeen and UiTheme.Accent or UiTheme.QuietText
    self:label(row, "Name").Text = offer.name
    self:find(row, "Mark"):SetActive(isSeen)
    self:click(row, function() self:look(offer) end)
  end)
  self:showOffer(seen)
  local isOnSeveralMaps = false
  for _, offer in ipairs(sizes) do isOnSeveralMaps = isOnSeveralMaps or offer.map.MapId ~= seen.map.MapId end
  local width = self:fillLines("Body/Detail/Sizes", "Body/Detail/Sizes/Rows", 0, math.max(#sizes, 3))
  self:rows("Body/Detail/Sizes/Rows", sizes, function(row, offer)
    row:Get(Widget).Width = width
    local name = self.sizeOf(offer)
    local first, second = name, ""
    if isOnSeveralMaps then first, second = offer.map.MapName, "\n" .. name end
    if not isOpen(offer) and offer.map.FightType == ranked then first = name end
    if not isOpen(offer) then second = "\n" .. text("Lobby_OpenAt", offer.map.OpenLv) end
    self:label(row, "Label").Text = first .. second
    self:label(row, "Label").Color = isOpen(offer) and UiTheme.Text or UiTheme.QuietText
    self:find(row, "Mark"):SetActive(offer.id == seen.id)
    self:click(row, function() if isOpen(offer) then self:look(offer) end end)
  end)
  self:showSearch()
end

local function battleFacts(offer)
  local map = offer.map
  local respawn = offer.brawl and offer.brawl.RebornTime or map.ReliveTime
  return {
    { "Play_Players", tostring(map.LimitUsers) },
    { "Play_Rounds", tostring(map.MatchRound) },
    { "Play_Time", minutes(tonumber(map.ExistSec)) },
    { "Play_Return", respawn > 0 and text("Lobby_Seconds", respawn) or text "Play_NextRound" },
  }
end

local function campFacts(camp)
  -- From the first round to the last.
  local function span(name, unit)
    local list = GlobalVarCfgMgr["NoviceTrainingRefresh" .. camp.schedule .. name]
    return digits(list:match("^%d+") / unit) .. " – " .. digits(list:match("%d+$") / unit)
  end
  return {
    { "Play_Players", "1" },
    { "Play_Waves", tostring(campWaves) },
    { "Play_WaveTargets", span("Number", 1) },
    { "Play_WaveTime", text("Lobby_Seconds", span("Time", 1000)) },
  }
end

function PlayPage:showOffer(offer)
  local map, picture = offer.map, self:find("Body/Detail/Map"):Get(TextureWidget)
  local texture = EngineUtil.Load(offer.picture and "Textures/UI/Loading_" .. offer.picture or "Textures/UI/newbie_loading", picture)
  if texture then
    -- Crops the picture to a strip as wide as the card, at the height of the heroes.
    local part = texture.Width / texture.Height * picture.Size.Y / picture.Size.X
    picture.Part = Rect(0, (1 - part) * 0.4, 1, part)
  end
  self:label("Body/Detail/Name").Text = offer.name
  self:label("Body/Detail/Place").Text = map.MapName .. " · " .. map.Info
  self:label("Body/Detail/Rules").Text = offer.rules
  if map.FightType == ranked then self:showRank() end
  local facts = offer.lesson and {} or offer.camp and campFacts(offer.camp) or battleFacts(offer)
  self:rows("Body/Detail/Facts", facts, function(row, fact)
    self:label(row, "Label").Text = text(fact[1])
    self:label(row, "Value").Text = fact[2]
  end)
end

function PlayPage:showRank()
  if standing then
    local rank = RankInfoCfgMgr.instance:GetConfig(standing.rank_index)
    self:label("Body/Detail/Place").Text = "[FFB826]" .. text("Play_Stars", rank.Name, standing.stars) .. "[-] · " .. text "Rule_rank_Text"
    return
  end
  MsgM.ask("GetRank", function(answer)
    standing = answer
    if self:isSeen() then self:refresh() end
  end)
end
