-- The lobby's first page: who the player is, what he owns, and the hero he plays.
LobbyPage = Page.new("LobbyPage", "UIs/Lobby/Lobby")

-- Sign, text and page. An entry shows as soon as there is a page of that name.
local menu = {
  { "Heroes", "Lobby_Heroes", "HeroesPage" },
  { "SwitchGun", "Lobby_Guns", "GunsPage" },
  { "Shop", "Lobby_Shop", "ShopPage" },
  { "Friends", "Lobby_Friends", "FriendsPage" },
}

local figure, shownSkin

function LobbyPage:built()
  self:click("Hero/Previous", function() self:nextHero(-1) end)
  self:click("Hero/Next", function() self:nextHero(1) end)
  self:click("Stage", function()
    if IsAlive(figure) then figure:Get(Animator):CrossFade("UI_Leisure", 0.1) end
  end)
  self:on("PlayerAttr", self.showPlayer)
  self:on("ChooseHero", self.showHero)
  self:on("UpdateHero", self.showHero)
end

function LobbyPage:shown()
  local entries = {}
  for _, entry in ipairs(menu) do
    if _G[entry[3]] then entries[#entries + 1] = entry end
  end
  self:rows("Menu/Entries", entries, function(row, entry)
    self:sprite(row, "Icon").SpriteName = entry[1]
    self:label(row, "Label").Text = text(entry[2])
    self:click(row, function() _G[entry[3]]:open() end)
  end)
  self:showPlayer()
  self:showHero()
end

function LobbyPage:translated() self:shown() end

function LobbyPage:showPlayer()
  local player = Model.instance().player
  self:sprite("Player/Head").SpriteName = "Head_" .. player.iconId
  self:label("Player/Name").Text = player.playerName
  self:label("Player/Level").Text = text("Lobby_Level", player.lv)
  local level = LevelCfgMgr.instance:GetConfig(player.lv)
  self:bar("Player/Experience").Value = level and level.UpgExp > 0 and player.exp / level.UpgExp or 1
  self:label("Purse/Gold").Text = thousands(player.gold)
  self:label("Purse/Pearls").Text = thousands(player.stone)
end

-- The player's own heroes, in the table's order.
local function ownHeroes()
  local own = {}
  for id, hero in each(Model.instance().heroes) do
    if hero.HasObtained then own[#own + 1] = { id = id, hero = hero } end
  end
  return sorted(own, function(a, b) return a.id < b.id end)
end

function LobbyPage:showHero()
  local hero = Model.instance().player.selectedHero
  if not hero then return end
  self:label("Hero/Name").Text = hero.configData.Name
  self:label("Hero/Role").Text = hero.configData.Intro2
  local hasChoice = #ownHeroes() > 1
  self:find("Hero/Previous"):SetActive(hasChoice)
  self:find("Hero/Next"):SetActive(hasChoice)

  if shownSkin == hero.usedSkinId and IsAlive(figure) then return end
  shownSkin = hero.usedSkinId
  if IsAlive(figure) then SceneObject.Destroy(figure) end
  figure = Figure.show(shownSkin, Scene.Find("Hero Stand"))
  self:find("Stage"):Get(SpinByDrag).Target = figure
end

function LobbyPage:nextHero(step)
  local own, chosen = ownHeroes(), Model.instance().player.selectedHero
  for i, entry in ipairs(own) do
    if entry.hero == chosen then
      local other = own[(i - 1 + step) % #own + 1]
      MsgM.ask("ChooseHero", function()
        Model.instance().player.selectedHero = other.hero
        self:showHero()
      end, other.id)
      return
    end
  end
end
