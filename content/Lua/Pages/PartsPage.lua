-- Gun parts by page: each page has places for all kinds, and each hero fights with one of the pages.
PartsPage = Page.new("PartsPage", "UIs/Lobby/Parts")

local component, pageGoods = 3, 1 -- kinds of items and goods
local bonuses = {
  { "Dam", "Stat_Damage" }, { "FireSpd", "Stat_FireRate" }, { "BoxMagazine", "Stat_Magazine" }, { "Range", "Stat_Range" },
  { "Reload", "Stat_Reload" }, { "Crit", "Parts_Crit" }, { "Spd", "Stat_Speed" }, { "Hp", "Stat_Health" }, { "Def", "Stat_Armour" },
  { "ArmorPass", "Parts_Pierce" },
}

local pageIndex, placeId = 1, 1

local function account() return Model.instance() end

function PartsPage:built()
  TopbarUI.build(self, "Parts_Title")
  self:texts { ["Body/Total/Title"] = "Parts_Total", ["Body/Total/Clear/Label"] = "Parts_Clear" }
  self:click("Body/Total/Clear", function() MsgM.ask("UnMountTransformPartAll", nil, account().remouldItems[pageIndex - 1].Id) end)
  local name = self:find("Body/Total/Name"):Get(InputField)
  self.panel:AddOnChange(name.Object, name.Submitted, function() MsgM.ask("ChangePageName", nil, account().remouldItems[pageIndex - 1].Id, name.Value) end)
  self:click("Body/Use", function()
    MsgM.ask("ReqEnsurePage", nil, account().player.selectedHero.configData.Id, account().remouldItems[pageIndex - 1].Id)
  end)
  for _, message in ipairs { "MountTransformPart", "UnMountTransformPart", "CreaterTransformPage", "UnLockTransformGrid", "ReqEnsurePage", "Item",
    "UnMountTransformPartAll", "ChangePageName", "ServerInfo" } do
    self:on(message, self.refresh)
  end
end

-- Opens with the page of the hero that plays.
function PartsPage:shown()
  for i, page in each(account().remouldItems) do
    if page.Id == account().player.selectedHero.usedPageId then pageIndex = i + 1 end
  end
  self:refresh()
end

function PartsPage:translated() self:refresh() end

-- Places open with the player's level, or are bought one after the other.
local function isOpen(place)
  local highest = account().player.remouldTypeByMaxId[place.Type]
  return highest and place.Id <= highest or place.Price == 0 and place.UnlockLv <= account().player.lv
end

function PartsPage:refresh()
  if not self:isSeen() then return end
  local page, hero = account().remouldItems[pageIndex - 1], account().player.selectedHero
  self:showTabs()

  local kinds = {}
  for _, place in ipairs(sorted(RemouldCfgMgr.instance.ItemTableLuaTable, function(a, b) return a.Id < b.Id end)) do
    kinds[place.Type] = kinds[place.Type] or {}
    table.insert(kinds[place.Type], place)
  end
  self:rows("Body/Kinds", kinds, function(row, places, kind)
    self:label(row, "Name").Text = text("Parts_Kind_" .. kind)
    self:rows(self:find(row, "Places"), places, function(field, place) self:showPlace(field, place, page) end)
  end)

  local sums = {}
  for _, bonus in ipairs(bonuses) do
    local sum = page["Max" .. bonus[1]]
    if sum ~= 0 then sums[#sums + 1] = text(bonus[2]) .. (sum > 0 and " +" or " −") .. digits(math.abs(sum), 1) .. "%" end
  end
  self:label("Body/Total/Text").Text = #sums > 0 and table.concat(sums, "   ") or text "Parts_None"
  self:label("Body/Total/Text").Color = #sums > 0 and UiTheme.Good or UiTheme.Text

  self:find("Body/Total/Clear"):SetActive(page.usedItemCount.Count > 0)
  self:find("Body/Total/Name"):Get(InputField).Value = page.Name

  local isUsed = hero.usedPageId == page.Id
  self:find("Body/Use"):SetActive(hero.HasObtained and not isUsed)
  self:find("Body/Used"):SetActive(isUsed)
  self:label("Body/Use/Label").Text = text("Parts_Use", hero.configData.Name)
  self:label("Body/Used").Text = text("Parts_Used", hero.configData.Name)
  self:showStore(page)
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
  TabhostUI.show(self, "Body/Tabs", names, pageIndex, function(_, i)
    if i > count then
      -- The page itself comes right behind the answer.
      Shop.ask(nextPage.Name, nextPage, function() MsgM.ask("CreaterTransformPage", function() pageIndex = count + 1 end) end)
    else
      pageIndex = i
      self:refresh()
    end
  end)
end

function PartsPage:showPlace(field, place, page)
  local part = page:getremouldItemDataById(place.Id).itemData
  self:find(field, "Icon"):SetActive(part ~= nil)
  if part then self:sprite(field, "Icon").SpriteName = "Item_" .. part.configData.ImgId end
  self:find(field, "Empty"):SetActive(not part and isOpen(place))
  self:find(field, "Lock"):SetActive(not isOpen(place))
  self:find(field, "Mark"):SetActive(place.Id == placeId)
  self:click(field, function()
    if isOpen(place) then
      placeId = place.Id
      self:refresh()
    elseif account().player.lv < place.UnlockLv then
      PromptBox.ShowMessage(text("Lobby_OpenAt", place.UnlockLv))
    else
      Shop.ask(text("Parts_Slot", text("Parts_Kind_" .. place.Type)), place, function() MsgM.ask("UnLockTransformGrid", nil, place.Id) end)
    end
  end)
end

-- What the player has for the chosen place.
function PartsPage:showStore(page)
  local place = RemouldCfgMgr.instance:GetConfig(placeId)
  local mounted = page:getremouldItemDataById(placeId).itemData
  local parts = {}
  for id, item in each(account().items) do
    if item.configData.ItemType == component and item.configData.ItemSubType == place.Type then parts[#parts + 1] = { id = id, item = item } end
  end
  table.sort(parts, function(a, b) return a.id > b.id end)
  self:label("Body/Store/Title").Text = text("Parts_Kind_" .. place.Type)
  self:find("Body/Store/Empty"):SetActive(#parts == 0)
  self:label("Body/Store/Empty").Text = text "Parts_Empty"
  self:rows("Body/Store/Rows", parts, function(row, part)
    local isHere = part.item == mounted
    local free = part.item.amount - (account().UsedPartCountById[part.id] or 0)
    -- Another one, where all that the player has sit on other pages.
    local offer = not isHere and free <= 0 and Shop.offer(Shop.item, part.id)
    self:sprite(row, "Icon").SpriteName = "Item_" .. part.item.configData.ImgId
    self:label(row, "Name").Text = part.item.configData.Name
    self:label(row, "Intro").Text = part.item.configData.Intro
    self:label(row, "State").Text = isHere and text "Parts_Off" or free > 0 and text "Parts_On"
      or offer and Shop.price(offer) or text "Parts_Elsewhere"
    self:label(row, "State").Color = (isHere or free > 0) and UiTheme.Ours or offer and UiTheme.Accent or UiTheme.QuietText
    local function mount() MsgM.ask("MountTransformPart", nil, page.Id, placeId, part.id) end
    self:click(row, function()
      if isHere then
        MsgM.ask("UnMountTransformPart", nil, page.Id, placeId)
      elseif free > 0 then
        mount()
      elseif offer then
        Shop.buy(offer, part.item.configData.Name, mount)
      end
    end)
  end)
end
