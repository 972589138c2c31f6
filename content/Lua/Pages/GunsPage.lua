-- All guns of the game, compared with the one that the player's hero has in hand.
GunsPage = Page.new("GunsPage", "UIs/Lobby/Guns")

local stats = { GunStats.damage, GunStats.fireRate, GunStats.magazine, GunStats.accuracy, GunStats.range, GunStats.reload }

local guns, chosen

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
  self:choose(GunCfgMgr.instance:GetConfig(gunId or 0) or chosen or Armory.inHand() or guns[1])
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
  local own, width = Armory.inHand(), self:fillLines("List", "List/Rows", 232)
  self:rows("List/Rows", guns, function(row, item)
    row:Get(Widget).Width = width
    self:showTile(row, item, item == own)
  end)

  self:label("Detail/Name").Text = gun.Name
  self:label("Detail/Intro").Text = gun.Intro
  self:label("Detail/Level").Text = Armory.isLocked(gun) and text "Lobby_Locked"
    or GunStats.trained(gun) and text("Lobby_Level", GunStats.level(gun)) .. " / " .. Armory.topLevel() or ""
  self:rows("Detail/Stats", stats, function(row, stat) self:showStat(row, stat, gun, own) end)
  self:showBearer(gun, own)
  self:showNext(gun, own)
  self:showModel(gun)
end

function GunsPage:showModel(gun)
  local stage = self:find("Detail/Stage/Gun")
  stage.LocalEuler = Vector3(0, 0, 0)
  self:model("Detail/Stage/Gun", Armory.modelOf(gun))
  stage.LocalEuler = Vector3(0, -60, 0)
  TweenRotation.Start(stage, Vector3(0, -24, 0), 0.2)
end

-- The tile names the hero and the outfit that the gun comes with.
function GunsPage:showTile(row, gun, isInHand)
  local skin, locked = Armory.skinOf(gun), Armory.isLocked(gun)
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
  local parts = Armory.partsOn(gun)
  local value = GunStats.value(stat, gun, parts)
  local next = gun == own and stat == GunStats.damage and Armory.upgradeOf(gun)
  if next then
    GunStats.show(self, row, stat, value, next.percent, "Guns_AtLevel", next.level)
  else
    GunStats.show(self, row, stat, value, own and value - GunStats.value(stat, own, Armory.partsOn(own)) or 0)
  end
  if GunStats.bonus(stat, parts) ~= 0 then self:label(row, "Label").Text = text("Guns_WithParts", text(stat.name)) end
end

function GunsPage:showBearer(gun, own)
  local skin = Armory.skinOf(gun)
  self:find("Detail/Bearer"):SetActive(skin ~= nil)
  if not skin then return end
  local hero = HeroCfgMgr.instance:GetConfig(skin.HeroId)
  self:sprite("Detail/Bearer").SpriteName = "Head_" .. hero.Icon
  self:label("Detail/Bearer/Name").Text = gun == own and text("Guns_InHand", hero.Name) or text("Guns_Bearer", hero.Name, skin.Name)
end

-- The next step towards having the gun in hand; for the one in hand, its next level.
function GunsPage:showNext(gun, own)
  local caption, act, cost
  local player, skin, bearer = Model.instance().player, Armory.skinOf(gun), Armory.bearerOf(gun)
  if gun == own then
    local next = Armory.upgradeOf(gun)
    if next then
      caption, cost = text("Guns_TrainFor", next.level, next.price), next.cost
      act = function() self:upgrade(gun) end
    end
  elseif player and bearer and bearer == player.selectedHero and bearer.skins[skin.Id] then
    caption, act = text "Guns_Take", function() MsgM.ask("EnsureSkin", nil, skin.HeroId, skin.Id) end
  elseif player and bearer then
    caption, act = text("Guns_ShowHero", bearer.configData.Name), function() HeroesPage:open(skin.Id) end
  end
  self:find("Detail/Choose"):SetActive(act ~= nil)
  if not act then return end
  self:label("Detail/Choose/Label").Text = caption
  self:accent("Detail/Choose", not cost or Shop.canPay(cost))
  self:click("Detail/Choose", act)
end

function GunsPage:upgrade(gun)
  Armory.upgrade(gun, function()
    local level = self:find("Detail/Level")
    level.LocalScale = Vector3(1.5, 1.5, 1)
    TweenScale.Start(level, Vector3(1, 1, 1), 0.2)
  end)
end
