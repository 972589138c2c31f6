-- The page that ends every battle. The three result views say what its headline and its list hold.
ResultSheet = Page.new("ResultSheet", "UIs/Results/Sheet")
ResultSheet.opensWith = false

local ours, theirs, rowGround, ownGround = UiTheme.Ours, UiTheme.Theirs, Color(0.094, 0.133, 0.22, 1), Color(0.3, 0.24, 0.13, 1)
local listHeight, tallestRow = 420, 64
local medals = { "Main_bg_rankone", "Main_bg_ranktwo", "Main_bg_rankthree" }
local titleCount, mostTitles, escapeTitle = 6, 3, 0
local countSeconds = 1.2

function ResultSheet.ownOf(record)
  for _, player in ipairs(record.result.Balance) do
    if player.PlayerOnlyId == Model.instance().player.fightId then return player end
  end
end

-- The lobby's record as a plain table. Each player gains "damage", and "own" is the local one.
function ResultSheet.read(data)
  local record = type(data) == "userdata" and readJson(data) or data
  record.map = MapCfgMgr.instance:GetConfig(record.result.MapId)
  local brawl = BrawlMapCfgMgr.instance:GetConfig(record.result.BrawlId or 0)
  record.mode = brawl and brawl.Name or record.map.ModeName
  for _, player in ipairs(record.result.Balance) do
    player.damage = 0
    for _, source in pairs(player.Damage or {}) do
      for _, amount in pairs(source) do player.damage = player.damage + amount end
    end
  end
  record.own = ResultSheet.ownOf(record)
  return record
end

-- The views of modes without two camps.
local views = {
  [EnumToInt(BattleMode.IOMode)] = "TangledResultView",
  [EnumToInt(BattleMode.NewbieMode)] = "TangledResultView",
  [EnumToInt(BattleMode.TeamIOMode)] = "TangledResultView",
  [EnumToInt(BattleMode.BossMode)] = "BossResultView",
}

-- Whoever was away when a battle ended learns in the lobby what it has brought.
local unseen

-- While the lobby loads, so that the result is the first thing to see there. If the lobby can't tell now, it is kept for the next time.
function ResultSheet.askForUnseen()
  MsgM.send("TakeResult", function(record)
    -- An update may have taken the battle out of the game since.
    if record.result and MapCfgMgr.instance:GetConfig(record.result.MapId) then unseen = record end
    if MainScene.isShown then ResultSheet.showUnseen() end
  end)
end

function ResultSheet.showUnseen()
  if not unseen then return end
  local record = unseen
  unseen = nil
  local view = views[MapCfgMgr.instance:GetConfig(record.result.MapId).ModeType] or "NormalResultView"
  RankChangeView.ShowFrame(nil, nil, record, function() _G[view].ShowFrame(record) end)
end

-- The client is about to show the result. When that came because the first game was closed, the line breaks now, and the next servers must
-- hear it.
local function take() NetController.SendPackage("TakeResult", nil, take, E_SocketChannel.GameLogic) end
MsgM.on("LuaBattleEnd", take)

-- Columns that the views share: a text key, and the figure of a player.
ResultSheet.kills = { "TangledResult_KillTitle", function(player) return player.KillNum end }
ResultSheet.deaths = { "TangledResult_DeathTitle", function(player) return player.DeadNum end }
ResultSheet.assists = { "Result_Assists", function(player) return player.AssistsTimes end }
ResultSheet.damage = { "Result_Damage", function(player) return thousands(player.damage) end }

local function titlesOf(player)
  local titles = { player.Escape and escapeTitle or nil }
  for id = 1, titleCount do
    if player.Title and player.Title[tostring(id)] == 1 then titles[#titles + 1] = id end
  end
  return { unpack(titles, 1, mostTitles) }
end

local function heroOf(player)
  local bots = player.IsRobot and NpcHeroCfgMgr.instance:GetConfigList(player.HeroId)
  return bots and bots[0] or HeroCfgMgr.instance:GetConfig(player.HeroId)
end

function ResultSheet:built()
  self:texts { ["Back/Label"] = "TangledResult_QuitBattleTitle", ["Again/Label"] = "TangledResult_OnceAgainTitle" }
  self:click("Back", self.goBack)
  self:click("Again", self.playAgain)
end

function ResultSheet:goBack()
  if MainScene.isShown then self:close() else ResultUIMgr.ReturnBattleHall() end
end

function ResultSheet:playAgain()
  if not MainScene.isShown then return ResultUIMgr.OnceAgainBattle() end
  self:close()
  PlayPage:open(true)
end

function ResultSheet:picture(from, path, texture) EngineUtil.Load("Textures/" .. texture, self:find(from, path):Get(TextureWidget)) end

-- "view" holds: record, isWin, outcome, score, players (in order), columns, and placeOf(player) for a ranking.
function ResultSheet:shown(view)
  if not view then return end
  local record, seconds = view.record, view.record.result.CombatDur
  view.isWin = view.isWin and not record.result.IsAbandoned
  playSound(view.isWin and "ui_victory" or "ui_defeat")
  self:sprite("Band").SpriteName = view.isWin and "Result_bg_wintop1" or "Result_bg_losetop1"
  self:sprite("Emblem").SpriteName = view.isWin and "Result_icon_win" or "Result_icon_lose"
  self:label("Outcome").Text = view.outcome
  self:label("Outcome").Color = view.isWin and UiTheme.Accent or UiTheme.Text
  self:label("Detail").Text = record.mode .. " · " .. record.map.MapName .. " · " .. minutes(seconds)
  self:label("Score").Text = view.score
  if record.result.IsCutShort then
    self:label("Outcome").Text = text "Result_CutShort"
    self:label("Detail").Text = text "Result_CutShortWhy"
  elseif record.result.IsAbandoned then
    self:label("Outcome").Text = text "Result_Abandoned"
    self:label("Detail").Text = text "Result_AbandonedWhy"
  end
  self:showOwn(record.own)
  self:showPlayers(view)
  self:showLegend(view.players)
  self:showRewards(record)
end

function ResultSheet:showOwn(own)
  local hero = Model.instance().heroes[own.HeroId]
  self:picture("Own/Picture", nil, "Skins/" .. (hero and hero.usedSkinId or heroOf(own).DefaultSkin))
  self:label("Own/Name").Text = own.PlayerName
  local title = titlesOf(own)[1]
  self:label("Own/Title").Text = title and title ~= escapeTitle and text("Result_Title" .. title) or ""
  self:rows("Own/Figures", { self.kills, self.deaths, self.assists }, function(row, figure)
    self:label(row, "Label").Text = text(figure[1])
    self:label(row, "Value").Text = tostring(figure[2](own))
  end)
end

function ResultSheet:showPlayers(view)
  local own = view.record.own
  local height = math.min(math.floor(listHeight / #view.players), tallestRow)
  local list = self:find("Players")
  list:Get(Grid).CellHeight = height
  list.LocalPosition = Vector3(list.LocalPosition.X, 214 - height / 2, 0)
  self:rows("Heads", view.columns, function(row, column) self:label(row).Text = text(column[1]) end)
  self:rows(list, view.players, function(row, player)
    self:sprite(row).Height = height - 3
    self:sprite(row).Color = player == own and ownGround or rowGround
    self:sprite(row, "Camp").Color = player.Camp == own.Camp and ours or theirs
    local place = view.placeOf and view.placeOf(player)
    self:find(row, "Medal"):SetActive(medals[place] ~= nil)
    self:sprite(row, "Medal").SpriteName = medals[place] or medals[1]
    self:label(row, "Place").Text = place and not medals[place] and tostring(place) or ""
    self:sprite(row, "Head").SpriteName = "Head_" .. heroOf(player).Icon
    self:label(row, "Name").Text = player.PlayerName
    self:label(row, "Name").Color = player == own and UiTheme.Accent or player.Escape and UiTheme.QuietText or UiTheme.Text
    self:rows(row:Find("Titles"), titlesOf(player), function(icon, title) self:picture(icon, nil, "Title/Title_" .. title) end)
    self:rows(row:Find("Values"), view.columns, function(cell, column) self:label(cell).Text = tostring(column[2](player)) end)
  end)
end

-- Names the title icons that the list shows.
function ResultSheet:showLegend(players)
  local earned = {}
  for _, player in ipairs(players) do
    for _, title in ipairs(titlesOf(player)) do
      if title ~= escapeTitle then earned[title] = title end
    end
  end
  self:rows("Legend", sorted(earned, function(a, b) return a < b end), function(row, title)
    self:picture(row, "Icon", "Title/Title_" .. title)
    self:label(row, "Name").Text = text("Result_Title" .. title)
  end)
end

-- Levels gained, and the share of the next one.
local function progressOf(state) return state.lv + math.min(state.exp / LevelCfgMgr.instance:GetConfig(state.lv).UpgExp, 0.999) end

-- The amounts count up while the level's bar fills.
function ResultSheet:showRewards(record)
  local from, to = progressOf(record.before), progressOf(record.after)
  local hero = Model.instance().player.selectedHero.configData.Id
  local function pointsAt(level) return HeroesPage.pointsAt(level, hero) end
  local counts = {}
  self:rows("Rewards", record.awards, function(row, award, i)
    self:picture(row, "Icon", "Items/Award_" .. award.type)
    counts[i] = self:label(row, "Count")
  end)
  local function show(share)
    for i, award in ipairs(record.awards) do counts[i].Text = "+" .. thousands(math.floor(award.count * share)) end
    local level, part = math.modf(from + (to - from) * share)
    local isNew = level > record.before.lv
    local points = pointsAt(level) - pointsAt(record.before.lv)
    self:label("Level/Name").Text = not isNew and text("Lobby_Level", level)
      or text("Result_LevelUp", level) .. (points > 0 and " · " .. text("Lobby_TalentPoints", "+" .. points) or "")
    self:label("Level/Name").Color = isNew and UiTheme.Good or UiTheme.Text
    local needed = LevelCfgMgr.instance:GetConfig(level).UpgExp
    self:label("Level/Count").Text = thousands(math.floor(part * needed + 0.5)) .. " / " .. thousands(needed)
    self:bar("Level/Bar").Value = part
    if share == 1 and #record.awards > 0 then playSound "ui_reward" end
  end
  self:animate(countSeconds, show)
end
