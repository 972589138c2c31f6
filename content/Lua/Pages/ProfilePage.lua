-- The player's public profile: portrait, frame, country and name.
ProfilePage = Page.new("ProfilePage", "UIs/Lobby/Profile")

local nameCard = GlobalVarCfgMgr.NAME_CARD
local won = {} -- the ids of the frames

local function player() return Model.instance().player end

local function byId(a, b) return a.id < b.id end

-- Maps every id and row of an iterator ("each" or "pairs") through "describe".
local function collect(describe, ...)
  local all = {}
  for id, row in ... do
    local choice = describe(row)
    choice.id = id
    all[#all + 1] = choice
  end
  return all
end

-- "ask" is the request that makes the choice, with its id.
local tabs = {
  { name = "Profile_Pictures", ask = "ChangePlayerIcon", width = 92, height = 92,
    chosen = function() return player().iconId end,
    choices = function()
      return collect(function(hero)
        -- A hero who is free for a day doesn't unlock the portrait.
        local row = hero.configData
        local how = text(HeroesPage.mayPlay(row.Id, hero) and "Profile_LentHero" or "Profile_NeedsHero")
        return { name = row.Name, icon = "Head_" .. row.Icon, how = how, isLocked = not hero.HasObtained }
      end, each(Model.instance().heroes))
    end },
  { name = "Profile_Frames", ask = "ChangePlayerHeadFrame", width = 90, height = 90,
    chosen = function() return player().headFrame end,
    choices = function()
      return collect(function(frame)
        return { name = frame.Name, icon = "Frame_" .. frame.ImgId, head = true, how = frame.ConditionWord, isLocked = not won[frame.Id] }
      end, pairs(HeadFrameCfgMgr.instance.ItemTableLuaTable))
    end },
  { name = "Profile_Countries", ask = "SetCountryByCountryId", width = 90, height = 60,
    chosen = function() return player().CountryId end,
    choices = function()
      return collect(function(country)
        return { name = country.CountryName, icon = "Country_" .. country.ImgId }
      end, pairs(CountryCfgMgr.instance.ItemTableLuaTable))
    end },
}

local tab = 1

function ProfilePage:built()
  TopbarUI.build(self, "Profile_Title")
  self:click("Card/Rename", self.rename)
  for _, message in ipairs { "ChangePlayerIcon", "ChangePlayerHeadFrame", "SetCountryByCountryId", "PlayerAttr", "Item" } do
    self:on(message, self.refresh)
  end
end

function ProfilePage:shown()
  self:find("Card/NewName"):Get(InputField).Value = ""
  self:translated()
  MsgM.ask("GetHeadFrames", function(answer)
    won = {}
    for _, id in ipairs(answer.frames) do won[id] = true end
    self:refresh()
  end)
end

function ProfilePage:translated()
  self:find("Card/NewName"):Get(InputField).Hint = text "Profile_NewName"
  self:choose(tab)
end

function ProfilePage:choose(i)
  tab = i
  self:refresh()
  self:find("List"):Get(ScrollView):ResetPosition()
end

function ProfilePage:refresh()
  if not self:isSeen() then return end
  self:sprite("Card/Head").SpriteName = "Head_" .. player().iconId
  self:sprite("Card/Head/Frame").SpriteName = self.frame(player().headFrame)
  self:label("Card/Name").Text = player().playerName
  self:label("Card/Level").Text = text("Lobby_Level", player().lv)
  self:sprite("Card/Flag").SpriteName = self.flag(player().CountryId)
  self:label("Card/Country").Text = CountryCfgMgr.instance:GetConfig(math.max(player().CountryId, 1)).CountryName
  self:label("Card/Cards").Text = text("Profile_Cards", self.cards())
  local price = self.cards() == 0 and " · " .. Shop.price(Shop.offer(Shop.item, nameCard)) or ""
  self:label("Card/Rename/Label").Text = text "Profile_Rename" .. price

  local names = {}
  for i, entry in ipairs(tabs) do names[i] = text(entry.name) end
  TabhostUI.show(self, "Tabs/Row", names, tab, self.choose)
  local width = self:fillLines("List", "List/Rows", 160)
  self:rows("List/Rows", sorted(tabs[tab].choices(), byId), function(row, choice)
    row:Get(Widget).Width = width
    self:showChoice(row, choice, tabs[tab])
  end)
end

function ProfilePage:showChoice(row, choice, kind)
  local icon, isChosen = self:sprite(row, "Icon"), choice.id == kind.chosen()
  icon.SpriteName, icon.Width, icon.Height = choice.icon, kind.width, kind.height
  icon.Alpha = choice.isLocked and 0.35 or 1
  self:find(row, "Icon/Head"):SetActive(choice.head == true)
  self:sprite(row, "Icon/Head").SpriteName = "Head_" .. player().iconId
  self:find(row, "Mark"):SetActive(isChosen)
  self:label(row, "Name").Text = choice.name
  self:label(row, "How").Text = choice.isLocked and choice.how or ""
  self:click(row, function()
    if choice.isLocked then
      PromptBox.refuse(choice.how)
    elseif not isChosen then
      MsgM.ask(kind.ask, nil, choice.id)
    end
  end)
end

-- The sprites of a frame and a flag; the first of each is the default.
function ProfilePage.frame(id) return "Frame_" .. HeadFrameCfgMgr.instance:GetConfig(math.max(id, 1)).ImgId end
function ProfilePage.flag(id) return "Country_" .. CountryCfgMgr.instance:GetConfig(math.max(id, 1)).ImgId end

function ProfilePage.cards()
  local has, card = Model.instance().items:TryGetValue(nameCard)
  return has and card.amount or 0
end

-- Costs a rename card; a player who has none is offered one.
function ProfilePage:rename()
  local field = self:find("Card/NewName"):Get(InputField)
  local name = field.Value
  if name == "" then return PromptBox.refuse(text "LoginUI_01") end
  local function ask()
    MsgM.ask("ChangeName", function()
      field.Value = ""
      PromptBox.ShowMessage(text("Profile_Renamed", name))
    end, name)
  end
  if self.cards() > 0 then return ask() end
  Shop.buy(Shop.offer(Shop.item, nameCard), ItemCfgMgr.instance:GetConfig(nameCard).Name, ask)
end
