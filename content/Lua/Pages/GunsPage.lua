-- All guns of the game, compared with the one that the player's hero has in hand.
GunsPage = Page.new("GunsPage", "UIs/Lobby/Guns")

local manual = 263001

local function number(name) return tonumber(GlobalVarCfgMgr.instance:GetConfig(name).VString) end

-- The cost and gain of the next level; nil for a gun at its top level, or one that the player doesn't own.
local function upgradeOf(gun)
  local own, level = GunStats.owned(gun), GunStats.level(gun)
  if not own or level >= number "GUN_MAX_LV" then return end
  local needs = math.ceil((level * number "GUN_LV_EXP" - own.exp) / ItemCfgMgr.instance:GetConfig(manual).Para)
  local has, item = Model.instance().items:TryGetValue(manual)
  local lacks, offer = math.max(needs - (has and item.amount or 0), 0), Shop.offer(Shop.item, manual)
  local cost = { Price = lacks * offer.Price, PriceType = offer.PriceType }
  local percent = 100 * gun.DamInc / gun.Dam
  return {
    percent = percent, level = level + 1, cost = cost, id = own.Id, needs = needs, lacks = lacks, offer = offer,
    price = lacks > 0 and Shop.price(cost) or text("Guns_Manuals", needs),
    gain = text "Stat_Damage" .. " +" .. digits(percent, 1) .. " %, " .. text "Parts_Crit" .. " +" .. digits(gun.CritInc) .. " %, "
      .. text "Parts_Pierce" .. " +" .. digits(gun.ArmorPassInc) .. " %",
  }
end

local stats = { GunStats.damage, GunStats.fireRate, GunStats.magazine, GunStats.accuracy, GunStats.range, GunStats.reload }

local guns, chosen, width

-- The outfit that brings the gun along.
local function skinOf(gun)
  for _, skin in pairs(SkinCfgMgr.instance.ItemTableLuaTable) do
    if skin.GunEffectId == gun.GunEffectId then return skin end
  end
end

-- The hero who carries the gun; nil if no hero of the lobby does.
local function bearerOf(gun)
  local skin = skinOf(gun)
  return skin and Model.instance().heroes[skin.HeroId]
end

-- The parts that its bearer fights with.
local function partsOn(gun)
  local bearer = bearerOf(gun)
  for _, page in each(Model.instance().remouldItems) do
    if bearer and page.Id == bearer.usedPageId then return GunStats.partsOf(page) end
  end
  return {}
end

-- True when the player lacks the gun's hero or outfit.
local function isLocked(gun)
  local skin, bearer = skinOf(gun), bearerOf(gun)
  return bearer ~= nil and not (HeroesPage.mayPlay(skin.HeroId, bearer) and (bearer.skins[skin.Id] or bearer.usedSkinId == skin.Id))
end

local function player() return Model.instance().player end

-- The gun that an outfit brings along.
function GunsPage.ofSkin(skinId)
  local look = SkinCfgMgr.instance:GetConfig(skinId).GunEffectId
  for _, gun in pairs(GunCfgMgr.instance.ItemTableLuaTable) do
    if gun.GunEffectId == look then return gun end
  end
end

local function inHand()
  local hero = player() and player().selectedHero
  return hero and GunsPage.ofSkin(hero.usedSkinId)
end

function GunsPage:built()
  TopbarUI.build(self, "Lobby_Guns")
  self:texts { ["Parts/Label"] = "Parts_Title" }
  self:click("Parts", function() PartsPage:open() end)
  for _, message in ipairs { "Hero", "EnsureSkin", "Gun", "UpgradeGun", "PlayerAttr" } do
    self:on(message, function() if self:isSeen() then self:choose(chosen) end end)
  end

  guns = sorted(GunCfgMgr.instance.ItemTableLuaTable, function(a, b) return a.Id < b.Id end)
end

function GunsPage:shown(gunId)
  width = self:fillLines("List", "List/Rows", 232)
  self:choose(GunCfgMgr.instance:GetConfig(gunId or 0) or chosen or inHand() or guns[1])
  local list = self:find("List")
  list:Get(ScrollView):ResetPosition()
  for i, gun in ipairs(guns) do
    if gun == chosen then list:Get(ScrollView):Reveal(self:find("List/Rows").Children[i - 1]) end
  end
end

-- The choice lasts while other pages lie over this one.
function GunsPage:closed() chosen = nil end

function GunsPage:translated() self:choose(chosen) end

function GunsPage:choose(gun)
  chosen = gun
  local own = inHand()
  self:rows("List/Rows", guns, function(row, item)
    row:Get(Widget).Width = width
    self:showTile(row, item, item == own)
  end)

  self:label("Detail/Name").Text = gun.Name
  self:label("Detail/Intro").Text = gun.Intro
  self:label("Detail/Level").Text = isLocked(gun) and text "Lobby_Locked"
    or GunStats.owned(gun) and text("Lobby_Level", GunStats.level(gun)) .. " / " .. number "GUN_MAX_LV" or ""
  self:rows("Detail/Stats", stats, function(row, stat) self:showStat(row, stat, gun, own) end)
  self:showBearer(gun, own)

  local shape = PrefabShapeCfgMgr.instance:GetConfig(GunEffectCfgMgr.instance:GetConfig(gun.GunEffectId).PrefabId)
  local stage = self:find("Detail/Stage/Gun")
  stage.LocalEuler = Vector3(0, 0, 0)
  -- The model is authored pointing down, as it lies in a hand.
  self:model("Detail/Stage/Gun", "UIs/Weapons/" .. shape.PrefabName .. "_D", Vector3(-90, 90, 0))
  stage.LocalEuler = Vector3(0, -60, 0)
  TweenRotation.Start(stage, Vector3(0, -24, 0), 0.2)
end

-- A gun is not picked by itself: it comes with a hero in an outfit, and the tile names both.
function GunsPage:showTile(row, gun, isInHand)
  local skin, locked = skinOf(gun), isLocked(gun)
  local hero = skin and HeroCfgMgr.instance:GetConfig(skin.HeroId)
  self:label(row, "Name").Text = gun.Name
  self:label(row, "Name").Color = locked and UiTheme.QuietText or UiTheme.Text
  self:label(row, "Outfit").Text = hero and hero.Name .. " · " .. skin.Name or ""
  local icon, head = self:sprite(row, "Icon"), self:sprite(row, "Head")
  icon.SpriteName = "Gun_" .. gun.ImgId
  icon.Color = gun == chosen and UiTheme.Accent or locked and UiTheme.QuietText or UiTheme.Text
  icon.Alpha = locked and gun ~= chosen and 0.45 or 1
  head.Object:SetActive(hero ~= nil)
  if hero then head.SpriteName, head.Alpha = "Head_" .. hero.Icon, locked and 0.45 or 1 end
  self:find(row, "Mark"):SetActive(gun == chosen)
  self:find(row, "InHand"):SetActive(isInHand)
  self:find(row, "Lock"):SetActive(locked)
  self:click(row, function() self:choose(gun) end)
end

-- Shows the difference to the equipped gun beside the number; for the equipped gun, the gain of its next level.
function GunsPage:showStat(row, stat, gun, own)
  local value = GunStats.value(stat, gun, partsOn(gun))
  local next = gun == own and stat == GunStats.damage and upgradeOf(gun)
  if next then
    GunStats.show(self, row, stat, value, next.percent, " % " .. text("Guns_AtLevel", next.level))
  else
    GunStats.show(self, row, stat, value, own and value - GunStats.value(stat, own, partsOn(own)) or 0)
  end
  if GunStats.bonus(stat, partsOn(gun)) ~= 0 then self:label(row, "Label").Text = text("Guns_WithParts", text(stat.name)) end
end

-- Manuals that the player lacks are bought on the way.
function GunsPage:train(gun)
  local next = upgradeOf(gun)
  local function use()
    MsgM.ask("UpgradeGun", function()
      local level = self:find("Detail/Level")
      level.LocalScale = Vector3(1.5, 1.5, 1)
      TweenScale.Start(level, Vector3(1, 1, 1), 0.2)
    end, next.id, manual, next.needs)
  end
  Shop.ask(gun.Name, next.cost, function()
    if next.lacks > 0 then MsgM.ask("BuyGoods", use, next.offer.Id, next.lacks) else use() end
  end, text("Guns_TrainAsk", next.level, next.gain, next.price), text "Guns_Train")
end

-- Who carries the gun, and the next step towards having it in hand.
function GunsPage:showBearer(gun, own)
  local skin = skinOf(gun)
  self:find("Detail/Bearer"):SetActive(skin ~= nil)
  self:find("Detail/Choose"):SetActive(false)
  if not skin then return end
  local hero = HeroCfgMgr.instance:GetConfig(skin.HeroId)
  self:sprite("Detail/Bearer").SpriteName = "Head_" .. hero.Icon
  self:label("Detail/Bearer/Name").Text = gun == own and text("Guns_InHand", hero.Name) or text("Guns_Bearer", hero.Name, skin.Name)

  local owner = player() and Model.instance().heroes[skin.HeroId]
  if gun == own and upgradeOf(gun) then
    self:find("Detail/Choose"):SetActive(true)
    self:label("Detail/Choose/Label").Text = text("Guns_TrainFor", upgradeOf(gun).level, upgradeOf(gun).price)
    self:accent("Detail/Choose", Shop.canPay(upgradeOf(gun).cost))
    self:click("Detail/Choose", function() self:train(gun) end)
  end
  if not owner or gun == own then return end
  local canTake = owner == player().selectedHero and owner.skins[skin.Id]
  self:find("Detail/Choose"):SetActive(true)
  self:accent("Detail/Choose", true)
  self:label("Detail/Choose/Label").Text = canTake and text "Guns_Take" or text("Guns_ShowHero", hero.Name)
  self:click("Detail/Choose", function()
    if canTake then
      MsgM.ask("EnsureSkin", nil, skin.HeroId, skin.Id)
    else
      HeroesPage:open(skin.Id)
    end
  end)
end
