-- Who carries which gun, and what its next level costs. A gun is not picked by itself: it comes with a hero's outfit.
Armory = {}

local manual = 263001

local function number(name) return tonumber(GlobalVarCfgMgr.instance:GetConfig(name).VString) end

function Armory.topLevel() return number "GUN_MAX_LV" end

-- The outfit that brings the gun along.
function Armory.skinOf(gun)
  for _, skin in pairs(SkinCfgMgr.instance.ItemTableLuaTable) do
    if skin.GunEffectId == gun.GunEffectId then return skin end
  end
end

-- The gun that an outfit brings along.
function Armory.gunOf(skinId)
  local look = SkinCfgMgr.instance:GetConfig(skinId).GunEffectId
  for _, gun in pairs(GunCfgMgr.instance.ItemTableLuaTable) do
    if gun.GunEffectId == look then return gun end
  end
end

-- The gun of the hero who plays.
function Armory.inHand()
  local player = Model.instance().player
  local hero = player and player.selectedHero
  return hero and Armory.gunOf(hero.usedSkinId)
end

-- The hero who carries the gun; nil if no hero of the lobby does.
function Armory.bearerOf(gun)
  local skin = Armory.skinOf(gun)
  return skin and Model.instance().heroes[skin.HeroId]
end

-- The parts that its bearer fights with.
function Armory.partsOn(gun)
  local bearer = Armory.bearerOf(gun)
  for _, page in each(Model.instance().remouldItems) do
    if bearer and page.Id == bearer.usedPageId then return GunStats.partsOf(page) end
  end
  return {}
end

-- True when the player lacks the gun's hero or outfit.
function Armory.isLocked(gun)
  local skin, bearer = Armory.skinOf(gun), Armory.bearerOf(gun)
  return bearer ~= nil and not (HeroesPage.mayPlay(skin.HeroId, bearer) and (bearer.skins[skin.Id] or bearer.usedSkinId == skin.Id))
end

-- The template of the gun's model, and how to turn it: it is authored pointing down, as it lies in a hand.
function Armory.modelOf(gun)
  local shape = PrefabShapeCfgMgr.instance:GetConfig(GunEffectCfgMgr.instance:GetConfig(gun.GunEffectId).PrefabId)
  return "UIs/Weapons/" .. shape.PrefabName .. "_D", Vector3(-90, 90, 0)
end

-- The cost and gain of the next level; nil for a gun at its top level, or if the player owns none of its class.
function Armory.upgradeOf(gun)
  local own, level = GunStats.trained(gun), GunStats.level(gun)
  if not own or level >= Armory.topLevel() then return end
  local needs = math.ceil((level * number "GUN_LV_EXP" - own.exp) / ItemCfgMgr.instance:GetConfig(manual).Para)
  local has, item = Model.instance().items:TryGetValue(manual)
  local lacks, offer = math.max(needs - (has and item.amount or 0), 0), Shop.offer(Shop.item, manual)
  local cost = { Price = lacks * offer.Price, PriceType = offer.PriceType }
  return {
    id = own.Id, level = level + 1, percent = 100 * gun.DamInc / gun.Dam,
    needs = needs, lacks = lacks, offer = offer, cost = cost,
    price = lacks > 0 and Shop.price(cost) or text("Guns_Manuals", needs),
  }
end

-- Asks first. Manuals that the player lacks are bought on the way.
function Armory.upgrade(gun, done)
  local next = Armory.upgradeOf(gun)
  local gain = text("Guns_Gain", digits(next.percent, 1), digits(gun.CritInc), digits(gun.ArmorPassInc))
  local function use() Shop.pay("UpgradeGun", done, next.id, manual, next.needs) end
  Shop.ask(gun.Name, next.cost, function()
    if next.lacks > 0 then MsgM.ask("BuyGoods", use, next.offer.Id, next.lacks) else use() end
  end, text("Guns_TrainAsk", next.level, gain, next.price), text "Guns_Train")
end
