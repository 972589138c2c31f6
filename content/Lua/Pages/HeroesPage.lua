-- The heroes with their skills, outfits and talents, and the choice of the one to play.
HeroesPage = Page.new("HeroesPage", "UIs/Lobby/Heroes")

local tabs = { { "Skills", "Lobby_Skills" }, { "Outfits", "Lobby_Outfits" }, { "Talents", "Lobby_Talents" } }
local talentReset = EnumToInt(RisingGoods.TalentReset)

-- By the skill's place; a trait has no key.
local commands = { BattleCommand.MainSkill, BattleCommand.SubSkill, BattleCommand.Roll }

local heroId, skinId, tab

local function heroes()
  local all = {}
  for id, hero in each(Model.instance().heroes) do all[#all + 1] = { id = id, hero = hero } end
  return sorted(all, function(a, b)
    if a.hero.HasObtained ~= b.hero.HasObtained then return a.hero.HasObtained end
    return a.id < b.id
  end)
end

-- Some heroes are free for a day.
function HeroesPage.mayPlay(id, hero)
  local free = Model.instance().freeHeroIds
  return hero.HasObtained or free ~= nil and free[id] == true
end

-- The hero's role, the kind of gun that the outfit brings, and whether the hero is free today.
function HeroesPage.roleOf(id, hero, skin)
  local isLent = not hero.HasObtained and HeroesPage.mayPlay(id, hero)
  return hero.configData.Intro2 .. " · " .. text(Armory.gunOf(skin).Intro2) .. (isLent and " · [6EE28C]" .. text "Lobby_FreeToday" or "")
end

-- Selects the hero for battles; "done" is called when the lobby has confirmed it.
function HeroesPage.play(id, done)
  MsgM.ask("ChooseHero", function()
    Model.instance().player.selectedHero = Model.instance().heroes[id]
    done()
  end, id)
end

-- A talent with a trigger is the hero's innate trait and is left out.
local function talentsOf(id)
  local talents = {}
  for _, talent in each(TalentCfgMgr.instance:GetTalentsByHeroId(id)) do
    if talent.TriggerType == 0 then talents[#talents + 1] = talent end
  end
  return talents
end

local function levelOf(hero, talent)
  local learned = hero:GetTalentById(talent.TalentId)
  return learned and learned.Level or 0
end

-- What the talent gives at a level, in figures.
local function gainOf(talent, level) return SkillEffectCfgMgr.instance:GetConfig(talent.Effect1Id, level).Intro end

-- Each level of the account brings one, until all talents of the hero could be learned.
function HeroesPage.pointsAt(level, id)
  local most = 0
  for _, talent in ipairs(talentsOf(id)) do most = most + talent.MaxLv end
  return math.min(level, most)
end

local function points(id, hero) return HeroesPage.pointsAt(Model.instance().player.lv, id) - hero.talentUsed end

-- How many levels the hero could learn at once.
local function toLearn(id, hero) return hero.HasObtained and points(id, hero) or 0 end

-- How many talents the hero who plays could learn at once.
function HeroesPage.news()
  local hero = Model.instance().player.selectedHero
  return hero and toLearn(hero.configData.Id, hero) or 0
end

function HeroesPage:built()
  TopbarUI.build(self, "Lobby_Heroes")
  self:texts {
    ["Detail/Talents/Reset"] = "Lobby_TalentReset", ["Detail/Chosen"] = "Lobby_Plays", ["Detail/Skills/Levels"] = "Lobby_SkillLevels",
  }
  self:click("Stage", Figure.act)
  self:click("Detail/Talents/Reset", self.unlearn)
  for _, message in ipairs { "Hero", "EnsureSkin", "AddHeroTalent", "ResetHerTalent", "PlayerAttr" } do self:on(message, self.refresh) end
end

-- Opens on the selected hero, or on the given outfit and its hero.
function HeroesPage:shown(skin)
  Figure.lookFrom(self)
  if skin then
    heroId, skinId, tab = SkinCfgMgr.instance:GetConfig(skin).HeroId, skin, 2
  else
    tab = 1
    self:choose(Model.instance().player.selectedHero.configData.Id)
  end
  self:refresh()
end

function HeroesPage:translated() self:refresh() end

function HeroesPage:choose(id)
  heroId, skinId = id, Model.instance().heroes[id].usedSkinId
  self:refresh()
end

function HeroesPage:refresh()
  if not self:isSeen() or not heroId then return end
  local hero = Model.instance().heroes[heroId]
  self:rows("List/Rows", heroes(), function(row, entry)
    self:sprite(row, "Head").SpriteName = "Head_" .. entry.id
    local isReady = self.mayPlay(entry.id, entry.hero)
    self:sprite(row, "Head").Alpha = isReady and 1 or 0.45
    self:label(row, "Name").Text = entry.hero.configData.Name
    self:find(row, "Mark"):SetActive(entry.id == heroId)
    self:find(row, "Lock"):SetActive(not isReady)
    self:find(row, "Lent"):SetActive(isReady and not entry.hero.HasObtained)
    self:label(row, "Lent/Label").Text = text "Lobby_FreeToday"
    self:find(row, "Plays"):SetActive(entry.hero == Model.instance().player.selectedHero)
    self:click(row, function() self:choose(entry.id) end)
  end)

  self:label("Detail/Name").Text = hero.configData.Name
  self:label("Detail/Role").Text = self.roleOf(heroId, hero, skinId)
  local names = {}
  for i, entry in ipairs(tabs) do
    names[i] = text(entry[2])
    self:find("Detail/" .. entry[1]):SetActive(i == tab)
  end
  local news = toLearn(heroId, hero)
  if news > 0 then names[3] = names[3] .. " " .. news end
  TabhostUI.show(self, "Detail/Tabs", names, tab, function(_, i)
    tab = i
    self:refresh()
  end)
  self["show" .. tabs[tab][1]](self, hero)
  self:showButton(hero)
  self:find("Stage"):Get(SpinByDrag).Target = Figure.stand(skinId)
end

function HeroesPage:showSkills(hero)
  local skills = {}
  for _, place in each(HeroSkillCfgMgr.instance:GetSkillListByHeroId(heroId)) do
    skills[#skills + 1] = { row = SkillCfgMgr.instance:GetConfig(place.SkillId, 1), command = commands[place.SkillPos] }
  end
  self:rows("Detail/Skills/Rows", skills, function(row, entry)
    local skill, key = entry.row, self:find(row, "Key")
    key:SetActive(entry.command ~= nil)
    if entry.command then key:Get(KeyCap).command = entry.command end
    self:sprite(row, "Icon").SpriteName = "Skill_" .. skill.ImgId
    self:label(row, "Name").Text = skill.Name
    -- Highlights the figures that scale with the skill's level.
    self:label(row, "Intro").Text = skill.Intro:gsub("%d+/%d+/%d+%%?", "[F0F5FC]%0[-]")
    -- A trait is passive and has no cooldown.
    self:label(row, "Wait").Text = skill.CdTime > 0 and text("Lobby_Seconds", digits(skill.CdTime / 1000)) or text "Lobby_Trait"
  end)
end

function HeroesPage:showOutfits(hero)
  local outfits = {}
  for _, skin in each(SkinCfgMgr.instance:GetSkinsByHeroId(heroId)) do outfits[#outfits + 1] = skin end
  self:rows("Detail/Outfits", outfits, function(row, skin)
    EngineUtil.Load("Textures/Skins/" .. skin.Icon, self:find(row, "Picture"):Get(TextureWidget))
    self:label(row, "Name").Text = skin.Name
    local offer = Shop.offer(Shop.skin, skin.Id)
    self:label(row, "State").Text = hero.HasObtained and hero.usedSkinId == skin.Id and text "Lobby_Worn"
      or hero.skins[skin.Id] and text "Lobby_Owned" or offer and Shop.price(offer) or ""
    self:find(row, "Mark"):SetActive(skin.Id == skinId)
    self:click(row, function()
      skinId = skin.Id
      self:refresh()
    end)
  end)
end

function HeroesPage:showTalents(hero)
  self:label("Detail/Talents/Points").Text = text("Lobby_TalentPoints", points(heroId, hero))
  self:find("Detail/Talents/Reset"):SetActive(hero.talentUsed > 0)
  self:rows("Detail/Talents/Rows", talentsOf(heroId), function(row, talent)
    local level = levelOf(hero, talent)
    self:sprite(row, "Icon").SpriteName = tostring(talent.ImgId)
    self:label(row, "Name").Text = talent.Name
    self:label(row, "Intro").Text = level > 0 and gainOf(talent, level) or talent.Intro
    self:label(row, "Next").Text = level < talent.MaxLv and text("Lobby_TalentNext", gainOf(talent, level + 1)) or ""
    self:label(row, "Level").Text = level .. " / " .. talent.MaxLv
    self:find(row, "Learn"):SetActive(hero.HasObtained and points(heroId, hero) > 0 and level < talent.MaxLv)
    self:click(row:Find("Learn"), function() MsgM.ask("AddHeroTalent", nil, heroId, talent.TalentId) end)
  end)
end

function HeroesPage:unlearn()
  -- It costs more each time, up to the last price.
  local times, price = Model.instance().heroes[heroId].resetTalentTime, nil
  for _, goods in pairs(Goods2CfgMgr.instance.ItemTableLuaTable) do
    if goods.Type == talentReset and goods.BuyCount <= times and (not price or goods.BuyCount > price.BuyCount) then price = goods end
  end
  Shop.ask(text "Lobby_TalentReset", price, function() Shop.pay("ResetHerTalent", nil, heroId) end)
end

-- The next action for the hero or outfit on show: buy it, wear it, or play.
function HeroesPage:showButton(hero)
  local caption, act, cost
  local heroOffer, skinOffer = Shop.offer(Shop.hero, heroId), Shop.offer(Shop.skin, skinId)
  local plays = hero == Model.instance().player.selectedHero
  local isLent = not hero.HasObtained and not plays and skinId == hero.usedSkinId and self.mayPlay(heroId, hero)
  local function buyHero() Shop.buy(heroOffer, hero.configData.Name) end
  if isLent then
    caption, act = text "Lobby_PlayHero", function() self.play(heroId, function() self:close() end) end
  elseif not hero.HasObtained then
    if heroOffer then caption, act, cost = text("Lobby_BuyFor", Shop.price(heroOffer)), buyHero, heroOffer end
  elseif not hero.skins[skinId] then
    if skinOffer then
      caption, cost = text("Lobby_BuyFor", Shop.price(skinOffer)), skinOffer
      act = function() Shop.buy(skinOffer, SkinCfgMgr.instance:GetConfig(skinId).Name) end
    end
  elseif skinId ~= hero.usedSkinId then
    caption, act = text "Lobby_Wear", function() MsgM.ask("EnsureSkin", nil, heroId, skinId) end
  elseif not plays then
    caption, act = text "Lobby_PlayHero", function() self.play(heroId, function() self:close() end) end
  end
  -- Who is free today can be played or bought.
  local hasBoth = isLent and heroOffer ~= nil
  self:find("Detail/Buy"):SetActive(hasBoth)
  if hasBoth then
    self:label("Detail/Buy/Label").Text = text("Lobby_BuyFor", Shop.price(heroOffer))
    self:click("Detail/Buy", buyHero)
  end
  self:find("Detail/Choose"):SetActive(act ~= nil)
  self:sprite("Detail/Choose").Width = hasBoth and 168 or 344
  self:find("Detail/Chosen"):SetActive(plays and not act)
  if not act then return end
  self:label("Detail/Choose/Label").Text = caption
  self:accent("Detail/Choose", not cost or Shop.canPay(cost))
  self:click("Detail/Choose", act)
end
