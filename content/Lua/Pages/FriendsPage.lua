-- Friends, friend requests and blocked players.
FriendsPage = Page.new("FriendsPage", "UIs/Lobby/Friends")

-- "empty" is the text key of an empty list; with "Next" appended it is the hint below. A button is its text, its request, and the
-- arguments besides the player's id.
local tabs = {
  { name = "Friends_All", empty = "Friends_None", list = "friendListDatas",
    buttons = { { "Friends_Remove", "BreakOffFriend", asks = true }, { "Friends_Block", "DeFriend", asks = true } } },
  { name = "Friends_Applications", empty = "Friends_NoApplications", list = "applyListDatas",
    buttons = { { "Friends_Refuse", "ReplyApplyFriend", false }, { "Friends_Accept", "ReplyApplyFriend", true } },
    bondButtons = { { "Friends_Refuse", "ReplyApplyRelation", false }, { "Friends_Accept", "ReplyApplyRelation", true } } },
  { name = "Friends_Blocked", empty = "Friends_NoBlocked", list = "blackListDatas",
    buttons = { [2] = { "Friends_Unblock", "UnDeFriend" } } },
}

local mates, rivals = 1, 2    -- what friends may be besides
local asks, isAsked = EnumToInt(friendRelationStatus.sendApply), EnumToInt(friendRelationStatus.waitApply)

local rowHeight, rowsOnScreen, mostBriefs = 80, 9, LobbyLimits.MostBriefs

local tab, people = 1, {}
local isOutdated -- friends may have got other names and levels since the page was last open

-- The people of a tab. Friends who ask for a bond wait for an answer too.
local function listed(i)
  local found = {}
  for _, friend in each(Model.instance()[tabs[i].list]) do found[#found + 1] = friend end
  if i ~= 2 then return found end
  for _, friend in each(Model.instance().friendListDatas) do
    if friend.relation_status == isAsked then found[#found + 1] = friend end
  end
  return found
end

-- How many people wait for the player's answer.
function FriendsPage.requests() return #listed(2) end

local function buttonsFor(friend) return friend.relation_status == isAsked and tabs[tab].bondButtons or tabs[tab].buttons end

function FriendsPage:built()
  TopbarUI.build(self, "Lobby_Friends")
  self:texts { ["Body/Add/Label"] = "Friends_Add" }
  self:click("Body/Add", self.add)
  self.panel:AddOnChange(self:find("Body/Search"), self:find("Body/Search"):Get(InputField).Submitted, function() self:add() end)

  -- A virtual list: a few rows are recycled, however many people there are.
  local rows = self:find("Body/List/Rows")
  for _ = 2, rowsOnScreen do rows.Children[0]:Clone(rows) end
  for _, row in each(rows.Children) do
    self:click(row:Find("Bond"), function() self:bond(self:personAt(row)) end)
    self:click(row:Find("First"), function() self:act(row, 1) end)
    self:click(row:Find("Second"), function() self:act(row, 2) end)
  end
  rows:Get(WrapContent).Shown:Add(function(row, index) self:fill(row, people[index + 1]) end)

  for _, message in ipairs { "NewFriendApply", "RefuseApply", "NewFriend", "NewBreakOffFriend", "NewDeFriend", "NewUnDeFriend", "UpdateRelation" } do
    self:on(message, self.refresh)
  end
  for _, message in ipairs { "update_friendData", "update_friendStatus" } do self:on(message, self.sort) end
end

-- Opens on the requests if there are any.
function FriendsPage:shown()
  tab = FriendsPage.requests() > 0 and 2 or 1
  isOutdated = true
  self:find("Body/Search"):Get(InputField).Value = ""
  self:translated()
end

function FriendsPage:translated()
  self:find("Body/Search"):Get(InputField).Hint = text "Friends_Search"
  self:refresh()
end

-- The account holds only ids. Names and portraits are fetched in batches of the lobby's page size.
local function askNames(asked)
  local ids = {}
  for _, entry in ipairs(tabs) do
    for id, friend in each(Model.instance()[entry.list]) do
      if (isOutdated or not friend.player_name) and not asked[id] and #ids < mostBriefs then
        ids[#ids + 1] = id
        asked[id] = true
      end
    end
  end
  isOutdated = isOutdated and #ids > 0
  if #ids > 0 then MsgM.ask("GetPlayerBriefs", function() askNames(asked) end, unpack(ids)) end
end

function FriendsPage:refresh()
  if not self:isSeen() then return end
  askNames {}
  local names = {}
  for i, entry in ipairs(tabs) do names[i] = text(entry.name, #listed(i)) end
  TabhostUI.show(self, "Body/Tabs", names, tab, function(_, i)
    tab = i
    self:refresh()
  end)
  self:label("Body/Empty/Title").Text = text(tabs[tab].empty)
  self:label("Body/Empty/Next").Text = text(tabs[tab].empty .. "Next", Model.instance().player.playerName)
  people = nil
  self:sort()
end

-- Online players come first.
function FriendsPage:sort()
  if not self:isSeen() then return end
  local count = people and #people   -- none when another list begins
  people = {}
  for _, friend in ipairs(listed(tab)) do
    people[#people + 1] = { id = friend.target_id, name = friend.player_name or "", isOnline = friend.online == 1, data = friend }
  end
  table.sort(people, function(a, b)
    if a.isOnline ~= b.isOnline then return a.isOnline end
    if a.name ~= b.name then return a.name < b.name end
    return a.id < b.id
  end)
  self:find("Body/Empty"):SetActive(#people == 0)
  self:accent("Body/Add", tab ~= 2 or #people == 0)

  local list = self:find("Body/List/Rows")
  if count ~= #people then
    list:Get(WrapContent).Count = #people
    list:Get(WrapContent):Restart()
  else
    for _, row in each(list.Children) do self:fill(row, self:personAt(row)) end
  end
end

function FriendsPage:personAt(row) return people[math.floor(-row.LocalPosition.Y / rowHeight + 1.5)] end

local function lastSeen(time)
  local days = math.floor((GameTime.ServerTime - time) / 86400)
  return text(days < 1 and "Friends_Today" or days < 2 and "Friends_Yesterday" or "Friends_Days", days)
end

function FriendsPage:fill(row, person)
  if not person then return end
  local friend = person.data
  self:sprite(row, "Head").SpriteName = friend.icon > 0 and "Head_" .. friend.icon or ""
  self:sprite(row, "Head/Frame").SpriteName = ProfilePage.frame(friend.head_frame)
  self:sprite(row, "Flag").SpriteName = ProfilePage.flag(friend.country_id)
  self:label(row, "Name").Text = person.name
  self:label(row, "Level").Text = person.name ~= "" and text("Lobby_Level", friend.lv) or ""
  self:label(row, "State").Text = person.isOnline and text "Friends_Online" or friend.offlineTime == 0 and "" or lastSeen(friend.offlineTime)
  self:label(row, "State").Color = person.isOnline and UiTheme.Good or UiTheme.QuietText
  local asksForBond = friend.relation_status == isAsked
  self:find(row, "Bond"):SetActive(tab == 1 or asksForBond)
  local relation = RelationshipCfgMgr.instance:GetRelationType(friend.relationship_type, friend.relation_point)
  if asksForBond then self:label(row, "State").Text = text("Friends_BondWish", relation.RelationshipName) end
  self:sprite(row, "Bond/Icon").SpriteName = "RelationStatus_" .. (relation and relation.RelationshipIcon or 1)
  local isBonded = relation and friend.relation_status == 0
  local tint = asksForBond and UiTheme.Accent or isBonded and UiTheme.Good or UiTheme.QuietText
  self:sprite(row, "Bond/Icon").Color = tint
  for i, name in ipairs { "First", "Second" } do
    local button = buttonsFor(friend)[i]
    self:find(row, name):SetActive(button ~= nil)
    if button then
      self:label(row, name .. "/Label").Text = text(button[1])
      self:accent(self:find(row, name), button[3] == true)
    end
  end
end

function FriendsPage:act(row, i)
  local person = self:personAt(row)
  local button = buttonsFor(person.data)[i]
  local function go() MsgM.ask(button[2], nil, person.id, button[3]) end
  if not button.asks then return go() end
  PopupM.ShowBoolDialog(text(button[1]), text(button[1] .. "Ask", person.name), text(button[1]), text "Popup_02", go, nil)
end

-- Friends may be shipmates or rivals besides, if both want to.
function FriendsPage:bond(person)
  local friend = person.data
  local function request(name, value) return function() MsgM.ask(name, nil, person.id, value) end end
  local function apply(type)
    local function sent() PromptBox.ShowMessage(text("Friends_BondWaits", person.name)) end
    return function() MsgM.ask("ApplyRelation", sent, person.id, type) end
  end
  local function called(type) return RelationshipCfgMgr.instance:GetRelationType(type, friend.relation_point).RelationshipName end
  if friend.relationship_type == 0 then
    PopupM.ShowBoolDialog(person.name, text("Friends_BondAsk", person.name), called(mates), called(rivals), apply(mates), apply(rivals))
  elseif friend.relation_status == asks then
    PromptBox.ShowMessage(text("Friends_BondWaits", person.name))
  elseif friend.relation_status == isAsked then
    local bond = called(friend.relationship_type)
    PopupM.ShowBoolDialog(bond, text("Friends_BondAsked", person.name, bond), text "Friends_Accept", text "Friends_Refuse",
      request("ReplyApplyRelation", true), request("ReplyApplyRelation", false))
  else
    local bond = called(friend.relationship_type)
    PopupM.ShowBoolDialog(bond, text("Friends_BondEnd", person.name, bond), text "Friends_BondEnds", text "Popup_02",
      request "BreakOffRelation", nil)
  end
end

-- Sends a friend request to the player of that name.
function FriendsPage:add()
  local field = self:find("Body/Search"):Get(InputField)
  if field.Value == "" then return PromptBox.refuse(text "Friends_TypeName") end
  MsgM.ask("FindPlayer", function(found)
    local other = found.briefs[1]
    MsgM.ask("ApplyFriend", function()
      -- Whoever had asked first is a friend by now.
      local isFriend = Model.instance().friendListDatas[other.player_id]
      PromptBox.ShowMessage(text(isFriend and "Friends_Now" or "Friends_Asked", other.player_name))
      field.Value = ""
    end, other.player_id)
  end, field.Value)
end
