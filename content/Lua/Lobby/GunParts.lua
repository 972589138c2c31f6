-- Gun parts and the pages that they are fitted on: what is open, what fits, and buying what is missing.
GunParts = {}

local component, pageGoods = EnumToInt(ItemType.WeaponComponent), EnumToInt(RisingGoods.PartPage)

local function account() return Model.instance() end
local function byId(a, b) return a.Id < b.Id end

-- The slots that every page has, in order.
function GunParts.places() return sorted(RemouldCfgMgr.instance.ItemTableLuaTable, byId) end

-- Slots unlock with the player's level, or are bought in order.
function GunParts.isOpen(place)
  local highest = account().player.remouldTypeByMaxId[place.Type]
  return highest and place.Id <= highest or place.Price == 0 and place.UnlockLv <= account().player.lv
end

-- The part in a slot, if any.
function GunParts.mountedAt(page, placeId)
  local mounted = page:getremouldItemDataById(placeId).itemData
  return mounted and mounted.configData
end

-- True when the hero who plays fights with the page.
function GunParts.isUsed(page) return account().player.selectedHero.usedPageId == page.Id end

-- All parts of a kind, from the simplest to the best.
function GunParts.ofKind(kind)
  local parts = {}
  for _, part in pairs(ItemCfgMgr.instance.ItemTableLuaTable) do
    if part.ItemType == component and part.ItemSubType == kind then parts[#parts + 1] = part end
  end
  return sorted(parts, byId)
end

-- How many of that part are not fitted.
function GunParts.free(part)
  local has, item = account().items:TryGetValue(part.Id)
  return has and item.amount - (account().UsedPartCountById[part.Id] or 0) or 0
end

-- The simplest one that the player could buy.
local function cheapest(kind)
  for _, part in ipairs(GunParts.ofKind(kind)) do
    local offer = Shop.offer(Shop.item, part.Id)
    if offer and Shop.canPay(offer) then return part end
  end
end

-- The best one that could be fitted at once.
local function bestFree(kind)
  local best
  for _, part in ipairs(GunParts.ofKind(kind)) do
    if GunParts.free(part) > 0 then best = part end
  end
  return best
end

-- What to put into an empty slot. No purchase is proposed for a page that no hero uses yet.
function GunParts.proposal(page, kind) return bestFree(kind) or GunParts.isUsed(page) and cheapest(kind) or nil end

-- An unlocked, empty slot for which the player has a part, or could buy one.
function GunParts.emptyPlace(page)
  for _, find in ipairs { bestFree, cheapest } do
    for _, place in ipairs(GunParts.places()) do
      if GunParts.isOpen(place) and not GunParts.mountedAt(page, place.Id) and find(place.Type) then return place.Id end
    end
  end
end

-- Buys the part first if none is left.
function GunParts.fit(page, placeId, part)
  local function mount() MsgM.ask("MountTransformPart", nil, page.Id, placeId, part.Id) end
  if GunParts.free(part) > 0 then mount() else Shop.buy(Shop.offer(Shop.item, part.Id), part.Name, mount) end
end

-- Sells a locked slot, or says from which level on it is for sale.
function GunParts.unlock(place)
  if account().player.lv < place.UnlockLv then return PromptBox.refuse(text("Lobby_OpenAt", place.UnlockLv)) end
  Shop.ask(text("Parts_Slot", text("Parts_Kind_" .. place.Type)), place, function() Shop.pay("UnLockTransformGrid", nil, place.Id) end)
end

-- The offer of one more page; nil when the player has them all.
function GunParts.nextPage()
  for _, goods in pairs(Goods2CfgMgr.instance.ItemTableLuaTable) do
    if goods.Type == pageGoods and goods.BuyCount == account().remouldItems.Count then return goods end
  end
end

-- The new page arrives in a message right after the response.
function GunParts.buyPage(bought)
  local goods = GunParts.nextPage()
  Shop.ask(goods.Name, goods, function() Shop.pay("CreaterTransformPage", bought) end)
end
