-- Gun parts by page: each page has places for all kinds, and each hero fights with one of the pages.
PartsPage = Page.new("PartsPage", "UIs/Lobby/Parts")

local component, pageGoods = 3, 1 -- kinds of items and goods
local barrel, scope, muzzle, magazine, stock, core = 1, 2, 3, 4, 5, 6
local kindsAround = { stock, scope, barrel, core, magazine, muzzle } -- line by line

local stats = {
  GunStats.damage, GunStats.fireRate, GunStats.magazine, GunStats.range, GunStats.reload, GunStats.crit, GunStats.pierce, GunStats.speed,
}

local pageIndex, placeId, partId, gun = 1, 1, nil, nil
local icons = {} -- by place

local function account() return Model.instance() end
local function currentPage() return account().remouldItems[pageIndex - 1] end
local function mountedAt(id) return currentPage():getremouldItemDataById(id).itemData end

local function byId(a, b) return a.Id < b.Id end

-- Slots unlock with the player's level, or are bought in order.
local function isOpen(place)
  local highest = account().player.remouldTypeByMaxId[place.Type]
  return highest and place.Id <= highest or place.Price == 0 and place.UnlockLv <= account().player.lv
end

local function partsFor(kind)
  local parts = {}
  for _, part in pairs(ItemCfgMgr.instance.ItemTableLuaTable) do
    if part.ItemType == component and part.ItemSubType == kind then parts[#parts + 1] = part end
  end
  return sorted(parts, byId)
end

-- How many of that part are not fitted.
local function free(id)
  local has, item = account().items:TryGetValue(id)
  return has and item.amount - (account().UsedPartCountById[id] or 0) or 0
end

-- The simplest one that the player could buy.
local function cheapest(kind)
  for _, part in ipairs(partsFor(kind)) do
    local offer = Shop.offer(Shop.item, part.Id)
    if offer and Shop.canPay(offer) then return part.Id end
  end
end

-- The best one that could be fitted at once.
local function bestFree(kind)
  local best
  for _, part in ipairs(partsFor(kind)) do
    if free(part.Id) > 0 then best = part.Id end
  end
  return best
end

function PartsPage:built()
  TopbarUI.build(self, "Parts_Title")
  self:texts { ["Detail/Clear"] = "Parts_Clear" }
  self:click("Detail/Clear", function() MsgM.ask("UnMountTransformPartAll", nil, currentPage().Id) end)
  self:click("Detail/Edit", self.rename)
  self.panel:AddOnChange(self:find("Detail/NewName"), self:find("Detail/NewName"):Get(InputField).Submitted, function() self:rename() end)
  for _, message in ipairs { "UnMountTransformPart", "UnLockTransformGrid", "Item", "ChangePageName", "ServerInfo", "PlayerAttr" } do
    self:on(message, self.refresh)
  end
  for _, message in ipairs { "CreaterTransformPage", "ReqEnsurePage", "UnMountTransformPartAll" } do self:on(message, self.goOn) end
  self:on("MountTransformPart", function()
    if not self:isSeen() then return end
    local icon = icons[placeId]
    self:goOn()
    icon.LocalScale = Vector3(1.5, 1.5, 1)
    TweenScale.Start(icon, Vector3(1, 1, 1), 0.2)
  end)
end

-- Opens on the selected hero's page, at the first slot that can be filled.
function PartsPage:shown()
  local hero = account().player.selectedHero
  for i, page in each(account().remouldItems) do
    if page.Id == hero.usedPageId then pageIndex = i + 1 end
  end
  gun = GunsPage.ofSkin(hero.usedSkinId)
  self:write(false)
  self:goOn()
  self:showGun()
end

function PartsPage:translated()
  self:write(false)
  self:refresh()
end

-- An unlocked, empty slot for which the player has a part, or could buy one.
function PartsPage:emptyPlace()
  for _, find in ipairs { bestFree, cheapest } do
    for _, place in ipairs(sorted(RemouldCfgMgr.instance.ItemTableLuaTable, byId)) do
      if isOpen(place) and not mountedAt(place.Id) and find(place.Type) then return place.Id end
    end
  end
end

-- Moves to the next slot that can be filled.
function PartsPage:goOn()
  if self:isSeen() then self:choosePlace(self:emptyPlace() or placeId) end
end

local function isUsed() return account().player.selectedHero.usedPageId == currentPage().Id end

-- Doesn't offer a purchase for a page that no hero uses yet.
function PartsPage:choosePlace(id)
  local mounted, kind = mountedAt(id), RemouldCfgMgr.instance:GetConfig(id).Type
  placeId, partId = id, mounted and mounted.configData.Id or bestFree(kind) or isUsed() and cheapest(kind) or nil
  self:refresh()
end

function PartsPage:refresh()
  if not self:isSeen() then return end
  local page = currentPage()
  self:showTabs()

  local places = {}
  for _, place in ipairs(sorted(RemouldCfgMgr.instance.ItemTableLuaTable, byId)) do
    places[place.Type] = places[place.Type] or {}
    table.insert(places[place.Type], place)
  end
  local width = self:fillLines("Bench", "Bench/Kinds", 0, 3)
  self:rows("Bench/Kinds", kindsAround, function(row, kind)
    row:Get(Widget).Width = width
    self:label(row, "Name").Text = text("Parts_Kind_" .. kind)
    self:rows(self:find(row, "Places"), places[kind], function(field, place) self:showPlace(field, place) end)
  end)
  self:showStore()

  self:label("Detail/Name").Text = page.Name
  self:find("Detail/Clear"):SetActive(page.usedItemCount.Count > 0)
  local now, after = GunStats.partsOf(page), GunStats.partsOf(page)
  if partId then after[placeId] = ItemCfgMgr.instance:GetConfig(partId) end
  self:rows("Detail/Stats", stats, function(row, stat) self:showStat(row, stat, now, after) end)
  self:showNext(page)
  self:showPins()
end

function PartsPage:showTabs()
  local names = {}
  for _, page in each(account().remouldItems) do names[#names + 1] = page.Name end
  local nextPage
  for _, goods in pairs(Goods2CfgMgr.instance.ItemTableLuaTable) do
    if goods.Type == pageGoods and goods.BuyCount == #names then nextPage = goods end
  end
  local count = #names
  if nextPage then names[count + 1] = "+" end
  TabhostUI.show(self, "Bench/Tabs/Row", names, pageIndex, function(_, i)
    if i > count then
      -- The new page arrives in a message right after the response.
      Shop.ask(nextPage.Name, nextPage, function() MsgM.ask("CreaterTransformPage", function() pageIndex = count + 1 end) end)
    else
      pageIndex = i
      self:write(false)
      self:goOn()
    end
  end)
end

-- The pencil opens the field, and closes it again as Enter does.
function PartsPage:rename()
  local object = self:find("Detail/NewName")
  local field, page = object:Get(InputField), currentPage()
  if object.ActiveSelf and field.Value ~= "" and field.Value ~= page.Name then MsgM.ask("ChangePageName", nil, page.Id, field.Value) end
  field.Value = page.Name
  self:write(not object.ActiveSelf)
end

function PartsPage:write(isWriting)
  self:find("Detail/NewName"):SetActive(isWriting)
  self:find("Detail/Name"):SetActive(not isWriting)
  self:label("Detail/Gun").Text = isWriting and text "Parts_PageName" or text("Parts_Gun", gun.Name)
  self:find("Detail/NewName"):Get(InputField).IsSelected = isWriting
end

function PartsPage:showPlace(field, place)
  local part = mountedAt(place.Id)
  icons[place.Id] = self:find(field, "Icon")
  self:find(field, "Icon"):SetActive(part ~= nil)
  if part then self:sprite(field, "Icon").SpriteName = "Item_" .. part.configData.ImgId end
  self:find(field, "Empty"):SetActive(not part and isOpen(place))
  self:find(field, "Lock"):SetActive(not isOpen(place))
  self:find(field, "Mark"):SetActive(place.Id == placeId)
  self:click(field, function()
    if isOpen(place) then
      self:choosePlace(place.Id)
    elseif account().player.lv < place.UnlockLv then
      PromptBox.ShowMessage(text("Lobby_OpenAt", place.UnlockLv))
    else
      Shop.ask(text("Parts_Slot", text("Parts_Kind_" .. place.Type)), place, function() MsgM.ask("UnLockTransformGrid", nil, place.Id) end)
    end
  end)
end

-- All parts for the chosen slot. The first click previews a part, the second fits it.
function PartsPage:showStore()
  local mounted = mountedAt(placeId)
  local width = self:fillLines("Bench", "Bench/Store", 0, 3)
  self:rows("Bench/Store", partsFor(RemouldCfgMgr.instance:GetConfig(placeId).Type), function(row, part)
    local isHere, amount, offer = mounted ~= nil and mounted.configData.Id == part.Id, free(part.Id), Shop.offer(Shop.item, part.Id)
    local isChosen = part.Id == partId
    row:Get(Widget).Width = width
    self:sprite(row, "Icon").SpriteName = "Item_" .. part.ImgId
    self:label(row, "Name").Text = part.Name
    self:label(row, "Intro").Text = part.Intro
    self:label(row, "State").Text = isHere and text(isChosen and "Parts_Off" or "Parts_Here") or amount > 0 and text("Parts_Free", amount)
      or offer and Shop.price(offer) or ""
    self:label(row, "State").Color = isHere and UiTheme.Good or amount > 0 and UiTheme.Ours or UiTheme.QuietText
    self:find(row, "Mark"):SetActive(isChosen)
    self:click(row, function()
      if not isChosen then
        partId = part.Id
        self:refresh()
      elseif isHere then
        MsgM.ask("UnMountTransformPart", nil, currentPage().Id, placeId)
      else
        self:fit(part)
      end
    end)
  end)
end

-- Buys it first if none is left.
function PartsPage:fit(part)
  local function mount() MsgM.ask("MountTransformPart", nil, currentPage().Id, placeId, part.Id) end
  if free(part.Id) > 0 then mount() else Shop.buy(Shop.offer(Shop.item, part.Id), part.Name, mount) end
end

-- The change is told in percent, as the part's own text tells it.
function PartsPage:showStat(row, stat, now, after)
  local bonus = GunStats.bonus(stat, now)
  GunStats.show(self, row, stat, GunStats.value(stat, gun, now), GunStats.bonus(stat, after) - bonus, " %")
end

-- The one thing to do next: fit the part that is on show, or fight with the page.
function PartsPage:showNext(page)
  local hero, mounted = account().player.selectedHero, mountedAt(placeId)
  self:sprite("Detail/Bearer").SpriteName = "Head_" .. hero.configData.Icon
  self:label("Detail/Bearer/Name").Text = text(isUsed() and "Parts_Used" or "Parts_Unused", hero.configData.Name)

  local part = partId and (not mounted or mounted.configData.Id ~= partId) and ItemCfgMgr.instance:GetConfig(partId)
  local offer = part and free(partId) <= 0 and Shop.offer(Shop.item, partId)
  local caption, act
  if part and (offer or free(partId) > 0) then
    caption = offer and text("Lobby_BuyFor", Shop.price(offer)) or text("Parts_Fit", part.Name)
    act = function() self:fit(part) end
  elseif hero.HasObtained and not isUsed() then
    caption = text("Parts_Use", hero.configData.Name)
    act = function() MsgM.ask("ReqEnsurePage", nil, hero.configData.Id, page.Id) end
  end
  self:find("Detail/Next"):SetActive(act ~= nil)
  if not act then return end
  self:label("Detail/Next/Label").Text = caption
  self:accent("Detail/Next", not offer or Shop.canPay(offer))
  self:click("Detail/Next", act)
end

-- The gun, as large as fits between its slots, and where on it each kind of part sits.
function PartsPage:showGun()
  local bench = self:find("Bench"):Get(Widget).LocalRect
  self:find("Bench/Gun"):Get(Widget).Width = math.floor(bench.Width - 16)
  local shape = PrefabShapeCfgMgr.instance:GetConfig(GunEffectCfgMgr.instance:GetConfig(gun.GunEffectId).PrefabId)
  local model, size = self:model("Bench/Gun", "UIs/Weapons/" .. shape.PrefabName .. "_D", Vector3(-90, 90, 0))
  if not model then return end
  local function socket(name) return model:FindDeep(name).Position end
  local hand, shell, grip, mouth = model.Position, socket "Shell", socket "Grip", socket "Shoot"
  local middle = self:find("Bench/Gun").Position
  self.pins = {
    [stock] = Vector3((hand.X + middle.X - size.X / 2) / 2, middle.Y, 0),
    [scope] = Vector3(shell.X, middle.Y + size.Y * 0.42, 0),
    [barrel] = Vector3((grip.X + mouth.X) / 2, mouth.Y, 0),
    [core] = Vector3((hand.X * 3 + middle.X - size.X / 2) / 4, middle.Y, 0),
    [magazine] = Vector3((hand.X + grip.X) / 2, hand.Y, 0),
    [muzzle] = mouth * 0.95 + grip * 0.05,
  }
  self:showPins()
end

function PartsPage:showPins()
  if not self.pins then return end
  local chosen = RemouldCfgMgr.instance:GetConfig(placeId).Type
  local kinds = self:find("Bench/Kinds")
  self:rows("Bench/Pins", kindsAround, function(row, kind, i)
    row.Position = self.pins[kind]
    local at = row.LocalPosition
    row.LocalPosition = Vector3(at.X, at.Y, -300)     -- before the gun
    local slot = kinds.LocalPosition + kinds.Children[i - 1].LocalPosition
    local room = kinds:Get(Grid).CellWidth / 2 - 10
    local to = Vector3(math.max(slot.X - room, math.min(slot.X + room, at.X)), slot.Y + (i <= 3 and -50 or 50), 0)
    local x, y = to.X - at.X, to.Y - at.Y
    local line = self:find(row, "Line")
    line:Get(Widget).Height = math.floor(math.sqrt(x * x + y * y))
    line.LocalPosition, line.LocalEuler = Vector3(x / 2, y / 2, 0), Vector3(0, 0, -math.deg(math.atan2(x, y)))
    local color = kind == chosen and UiTheme.Accent or UiTheme.QuietText
    self:sprite(row, "Line").Color, self:sprite(row, "Dot").Color = color, color
  end)
end
