-- The lobby's home page: the player's profile, money and hero, and the PLAY button.
LobbyPage = Page.new("LobbyPage", "UIs/Lobby/Lobby")
LobbyPage.opensWith = false

-- Icon, text, page, and how much in it waits for the player.
local menu = {
  { "Heroes", "Lobby_Heroes", "HeroesPage", function() return HeroesPage.news() end },
  { "SwitchGun", "Lobby_Guns", "GunsPage" },
  { "Friends", "Lobby_Friends", "FriendsPage", function() return FriendsPage.requests() end },
  { "Book", "Lobby_Handbook", "Handbook" },
}

function LobbyPage:built()
  self:texts { ["Play/Label"] = "Lobby_Play", ["Mode/Change"] = "Lobby_Change", ["Help/Label"] = "Lobby_Help" }
  TopbarUI.showMoney(self, "Purse")
  self:click("Purse/Settings", function() NewSystemSettingUI:open() end)
  self:click("Player", function() ProfilePage:open() end)
  self:click("Hero/Previous", function() self:nextHero(-1) end)
  self:click("Hero/Next", function() self:nextHero(1) end)
  self:click("Stage", Figure.act)
  self:click("Mode", function() PlayPage:open() end)
  self:click("Play", function() PlayPage:open(true) end)
  self:click("Help", function() HelpPage:open() end)
  self:on("PlayerAttr", self.showPlayer)
  self:on("ChooseHero", self.showHero)
  self:on("Hero", self.showHero)
  self:on("GetBrawlData", self.showMode) -- at midnight
  for _, message in ipairs { "NewFriendApply", "NewFriend", "RefuseApply", "UpdateRelation", "PlayerAttr", "ChooseHero" } do
    self:on(message, self.showMenu)
  end
end

-- The parts need other pages. If one of those is faulty, the rest of the lobby still works.
function LobbyPage:shown()
  Figure.lookFrom(self)
  for _, part in ipairs { self.showMenu, self.showPlayer, self.showHero, self.showMode } do attempt(part, self) end
end

function LobbyPage:translated() self:shown() end

-- Going back from the home page asks to quit.
function LobbyPage:goBack()
  PopupM.ShowBoolDialog(text "Lobby_Quit", text "Popup_08", text "Lobby_Quit", text "Popup_02", Host.Quit, nil)
end

function LobbyPage:showMenu()
  self:rows("Menu/Entries", menu, function(row, entry)
    local name = entry[3]
    self:sprite(row, "Icon").SpriteName = entry[1]
    self:label(row, "Label").Text = text(entry[2])
    local news = entry[4] and entry[4]() or 0
    self:find(row, "News"):SetActive(news > 0)
    self:label(row, "News/Count").Text = tostring(news)
    self:click(row, function() _G[name]:open() end)
  end)
end

function LobbyPage:showPlayer()
  local player = Model.instance().player
  self:sprite("Player/Head").SpriteName = "Head_" .. player.iconId
  self:sprite("Player/Head/Frame").SpriteName = ProfilePage.frame(player.headFrame)
  self:label("Player/Name").Text = player.playerName
  self:label("Player/Level").Text = text("Lobby_Level", player.lv)
  local level = LevelCfgMgr.instance:GetConfig(player.lv)
  self:bar("Player/Experience").Value = level and level.UpgExp > 0 and player.exp / level.UpgExp or 1
end

function LobbyPage:showMode()
  local offer = PlayPage.chosen()
  self:label("Mode/Name").Text = offer.name
  self:label("Mode/Place").Text = PlayPage.sizeOf(offer) .. "   " .. offer.map.MapName
  self:sprite("Mode/Sign").SpriteName = offer.icon
end

-- The heroes that the player may play, in the table's order.
local function readyHeroes()
  local ready = {}
  for id, hero in each(Model.instance().heroes) do
    if HeroesPage.mayPlay(id, hero) then ready[#ready + 1] = { id = id, hero = hero } end
  end
  return sorted(ready, function(a, b) return a.id < b.id end)
end

function LobbyPage:showHero()
  local hero = Model.instance().player.selectedHero
  if not hero or not self:isSeen() then return end
  self:label("Hero/Name").Text = hero.configData.Name
  self:label("Hero/Role").Text = HeroesPage.roleOf(hero.configData.Id, hero, hero.usedSkinId)
  local hasChoice = #readyHeroes() > 1
  self:find("Hero/Previous"):SetActive(hasChoice)
  self:find("Hero/Next"):SetActive(hasChoice)
  self:find("Stage"):Get(SpinByDrag).Target = Figure.stand(hero.usedSkinId)
end

function LobbyPage:nextHero(step)
  local ready, place = readyHeroes(), 0
  for i, entry in ipairs(ready) do
    if entry.hero == Model.instance().player.selectedHero then place = i end
  end
  HeroesPage.play(ready[(place - 1 + step) % #ready + 1].id, function() self:showHero() end)
end
