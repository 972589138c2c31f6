-- The bench where gun parts are fitted: slots around the gun, the parts for the chosen slot, and what they change.
PartsPage = Page.new("PartsPage", "UIs/Lobby/Parts")

local barrel, scope, muzzle, magazine, stock, core = 1, 2, 3, 4, 5, 6
local kindsAround = { stock, scope, barrel, core, magazine, muzzle } -- line by line

local stats = {
  GunStats.damage, GunStats.fireRate, GunStats.magazine, GunStats.range, GunStats.reload, GunStats.crit, GunStats.pierce, GunStats.speed,
}

local pageIndex, placeId, gun = 1, 1, nil
local proposed -- the part that is on show for the slot
local icons = {} -- by place

local function account() return Model.instance() end
local function currentPage() return account().remouldItems[pageIndex - 1] end
local function mountedAt(id) return GunParts.mountedAt(currentPage(), id) end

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
  gun = Armory.gunOf(hero.usedSkinId)
  self:write(false)
  self:goOn()
  self:showGun()
end

function PartsPage:translated()
  self:write(false)
  self:refresh()
  self:showGun()
end

-- Moves to the next slot that can be filled.
function PartsPage:goOn()
  if self:isSeen() then self:choosePlace(GunParts.emptyPlace(currentPage()) or placeId) end
end

function PartsPage:choosePlace(id)
  placeId = id
  proposed = mountedAt(id) or GunParts.proposal(currentPage(), RemouldCfgMgr.instance:GetConfig(id).Type)
  self:refresh()
end

function PartsPage:refresh()
  if not self:isSeen() then return end
  self:showTabs()
  self:showBench()
  self:showStore()

  local page = currentPage()
  self:label("Detail/Name").Text = page.Name
  self:find("Detail/Clear"):SetActive(page.usedItemCount.Count > 0)
  local now, after = GunStats.partsOf(page), GunStats.partsOf(page)
  if proposed then after[placeId] = proposed end
  self:rows("Detail/Stats", stats, function(row, stat) self:showStat(row, stat, now, after) end)
  self:showNext(page)
  self:showPins()
end

function PartsPage:showTabs()
  local names = {}
  for _, page in each(account().remouldItems) do names[#names + 1] = page.Name end
  local count = #names
  if GunParts.nextPage() then names[count + 1] = "+" end
  TabhostUI.show(self, "Bench/Tabs/Row", names, pageIndex, function(_, i)
    if i > count then return GunParts.buyPage(function() pageIndex = i end) end
    pageIndex = i
    self:write(false)
    self:goOn()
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

-- The slots, by the kind of part that they take.
function PartsPage:showBench()
  local places = {}
  for _, place in ipairs(GunParts.places()) do
    places[place.Type] = places[place.Type] or {}
    table.insert(places[place.Type], place)
  end
  local width = self:fillLines("Bench", "Bench/Kinds", 0, 3)
  self:rows("Bench/Kinds", kindsAround, function(row, kind)
    row:Get(Widget).Width = width
    self:label(row, "Name").Text = text("Parts_Kind_" .. kind)
    self:rows(self:find(row, "Places"), places[kind], function(field, place) self:showPlace(field, place) end)
  end)
end

function PartsPage:showPlace(field, place)
  local part, isOpen = mountedAt(place.Id), GunParts.isOpen(place)
  icons[place.Id] = self:find(field, "Icon")
  self:find(field, "Icon"):SetActive(part ~= nil)
  if part then self:sprite(field, "Icon").SpriteName = "Item_" .. part.ImgId end
  self:find(field, "Empty"):SetActive(not part and isOpen)
  self:find(field, "Lock"):SetActive(not isOpen)
  self:find(field, "Mark"):SetActive(place.Id == placeId)
  self:click(field, function()
    if isOpen then self:choosePlace(place.Id) else GunParts.unlock(place) end
  end)
end

-- All parts for the chosen slot. The first click previews a part, the second fits it.
function PartsPage:showStore()
  local mounted = mountedAt(placeId)
  local width = self:fillLines("Bench", "Bench/Store", 0, 3)
  self:rows("Bench/Store", GunParts.ofKind(RemouldCfgMgr.instance:GetConfig(placeId).Type), function(row, part)
    local isHere, isChosen = mounted ~= nil and mounted.Id == part.Id, proposed ~= nil and proposed.Id == part.Id
    local amount, offer = GunParts.free(part), Shop.offer(Shop.item, part.Id)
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
        proposed = part
        self:refresh()
      elseif isHere then
        MsgM.ask("UnMountTransformPart", nil, currentPage().Id, placeId)
      else
        GunParts.fit(currentPage(), placeId, part)
      end
    end)
  end)
end

-- The change is told in percent, as the part's own text tells it.
function PartsPage:showStat(row, stat, now, after)
  local bonus = GunStats.bonus(stat, now)
  GunStats.show(self, row, stat, GunStats.value(stat, gun, now), GunStats.bonus(stat, after) - bonus, "Stat_Percent")
end

-- The one thing to do next: fit the part that is on show, or fight with the page.
function PartsPage:showNext(page)
  local hero, mounted, isUsed = account().player.selectedHero, mountedAt(placeId), GunParts.isUsed(page)
  self:sprite("Detail/Bearer").SpriteName = "Head_" .. hero.configData.Icon
  self:label("Detail/Bearer/Name").Text = text(isUsed and "Parts_Used" or "Parts_Unused", hero.configData.Name)

  local part = proposed and (not mounted or mounted.Id ~= proposed.Id) and proposed
  local isFree = part and GunParts.free(part) > 0
  local offer = part and not isFree and Shop.offer(Shop.item, part.Id)
  local caption, act
  if isFree or offer then
    caption = offer and text("Lobby_BuyFor", Shop.price(offer)) or text("Parts_Fit", part.Name)
    act = function() GunParts.fit(page, placeId, part) end
  elseif hero.HasObtained and not isUsed then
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
  local model, size = self:model("Bench/Gun", Armory.modelOf(gun))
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
