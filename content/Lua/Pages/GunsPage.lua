-- All guns of the game, compared with the one that the player's hero has in hand.
GunsPage = Page.new("GunsPage", "UIs/Lobby/Guns")

local manual = 263001

-- The player's own one, if there is one.
local function ownOne(gun)
  for _, own in each(Model.instance().weapons) do
    if own.configData.Id == gun.Id then return own end
  end
end

local function levelOf(gun)
  local own = ownOne(gun)
  return own and math.max(own.level, 1) or 1
end

function GunsPage.damage(gun) return gun.Dam + (levelOf(gun) - 1) * gun.DamInc end

local function number(name) return tonumber(GlobalVarCfgMgr.instance:GetConfig(name).VString) end

-- What the next level takes and brings; nil for a gun that can learn no more, or isn't the player's.
local function lesson(gun)
  local own, level = ownOne(gun), levelOf(gun)
  if not own or level >= number "GUN_MAX_LV" then return end
  local needs = math.ceil((level * number "GUN_LV_EXP" - own.exp) / ItemCfgMgr.instance:GetConfig(manual).Para)
  local has, item = Model.instance().items:TryGetValue(manual)
  local lacks, offer = math.max(needs - (has and item.amount or 0), 0), Shop.offer(Shop.item, manual)
  local cost = { Price = lacks * offer.Price, PriceType = offer.PriceType }
  return {
    level = level + 1, cost = cost, id = own.Id, needs = needs, lacks = lacks, offer = offer,
    price = lacks > 0 and Shop.price(cost) or text("Guns_Manuals", needs),
    gain = text "Stat_Damage" .. " +" .. digits(gun.DamInc) .. ", " .. text "Parts_Crit" .. " +" .. digits(gun.CritInc) .. "%, "
      .. text "Parts_Pierce" .. " +" .. digits(gun.ArmorPassInc) .. "%",
  }
end

-- What the detail card tells of a gun, each measured against the best one.
local stats = {
  { name = "Damage", unit = "", of = GunsPage.damage },
  { name = "FireRate", unit = " /s", of = function(gun) return gun.FireSpd / 10 end },
  { name = "Magazine", unit = "", of = function(gun) return gun.BoxMagazine end },
  { name = "Accuracy", unit = " %", of = function(gun) return gun.Accu end },
  { name = "Range", unit = " m", of = function(gun) return gun.Range end },
  { name = "Reload", of = function(gun) return gun.Reload end, lessIsBetter = true },
}

local guns, chosen, width

-- The outfit that brings the gun along.
local function skinOf(gun)
  for _, skin in pairs(SkinCfgMgr.instance.ItemTableLuaTable) do
    if skin.GunEffectId == gun.GunEffectId then return skin end
  end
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
  for _, message in ipairs { "Hero", "EnsureSkin", "Gun", "UpgradeGun" } do
    self:on(message, function() if self:isSeen() then self:choose(chosen) end end)
  end

  guns = sorted(GunCfgMgr.instance.ItemTableLuaTable, function(a, b) return a.Id < b.Id end)
  for _, stat in ipairs(stats) do
    stat.best = stat.of(guns[1])
    for _, gun in ipairs(guns) do stat.best = (stat.lessIsBetter and math.min or math.max)(stat.best, stat.of(gun)) end
  end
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
    local isChosen = item == gun
    row:Get(Widget).Width = width
    self:label(row, "Name").Text = item.Name
    self:sprite(row, "Icon").SpriteName = "Gun_" .. item.ImgId
    self:sprite(row, "Icon").Color = isChosen and UiTheme.Accent or UiTheme.QuietText
    self:find(row, "Mark"):SetActive(isChosen)
    self:find(row, "InHand"):SetActive(item == own)
    self:click(row, function() self:choose(item) end)
  end)

  self:label("Detail/Name").Text = gun.Name
  self:label("Detail/Intro").Text = gun.Intro
  self:label("Detail/Level").Text = ownOne(gun) and text("Lobby_Level", levelOf(gun)) .. " / " .. number "GUN_MAX_LV" or ""
  self:rows("Detail/Stats", stats, function(row, stat) self:showStat(row, stat, gun, own) end)
  self:showBearer(gun, own)

  local shape = PrefabShapeCfgMgr.instance:GetConfig(GunEffectCfgMgr.instance:GetConfig(gun.GunEffectId).PrefabId)
  local stage = self:find("Detail/Stage/Gun")
  stage.LocalEuler = Vector3(0, 0, 0)
  -- As it lies in a hand it points down.
  self:model("Detail/Stage/Gun", "UIs/Weapons/" .. shape.PrefabName .. "_D", Vector3(-90, 90, 0))
  stage.LocalEuler = Vector3(0, -60, 0)
  TweenRotation.Start(stage, Vector3(0, -24, 0), 0.2)
end

-- Without a unit of its own it is a time.
function GunsPage.measure(number, unit) return unit and number .. unit or text("Lobby_Seconds", number) end

-- Beside the number stands how it differs from the gun in hand; for that one, what its next level brings.
function GunsPage:showStat(row, stat, gun, own)
  local value = stat.of(gun)
  self:label(row, "Label").Text = text("Stat_" .. stat.name)
  self:label(row, "Value").Text = GunsPage.measure(digits(value), stat.unit)
  local part = stat.lessIsBetter and stat.best / value or value / stat.best
  -- Beside a sniper's single shot all other damage would look like none.
  self:bar(row).Value = stat.name == "Damage" and math.sqrt(part) or part

  local change = gun ~= own and own and value - stat.of(own) or 0
  if gun == own and stat.name == "Damage" and lesson(gun) then change = gun.DamInc end
  local more, isBetter = digits(math.abs(change)), (change > 0) ~= (stat.lessIsBetter or false)
  self:label(row, "Change").Text = more == "0" and "" or (change > 0 and "+" or "−") .. more
  self:label(row, "Change").Color = isBetter and UiTheme.Good or UiTheme.Theirs
end

-- Manuals that the player lacks are bought on the way.
function GunsPage:train(gun)
  local next = lesson(gun)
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
  if gun == own and lesson(gun) then
    self:find("Detail/Choose"):SetActive(true)
    self:label("Detail/Choose/Label").Text = text("Guns_TrainFor", lesson(gun).level, lesson(gun).price)
    self:click("Detail/Choose", function() self:train(gun) end)
  end
  if not owner or gun == own then return end
  local canTake = owner == player().selectedHero and owner.skins[skin.Id]
  self:find("Detail/Choose"):SetActive(true)
  self:label("Detail/Choose/Label").Text = canTake and text "Guns_Take" or text("Guns_ShowHero", hero.Name)
  self:click("Detail/Choose", function()
    if canTake then
      MsgM.ask("EnsureSkin", nil, skin.HeroId, skin.Id)
    else
      HeroesPage:open(skin.Id)
    end
  end)
end
