-- All guns of the game: who carries them and what they can do.
GunsPage = Page.new("GunsPage", "UIs/Lobby/Guns")

-- What the detail card tells of a gun, each measured against the best one.
local stats = {
  { name = "Damage", unit = "", of = function(gun) return gun.Dam end },
  { name = "FireRate", unit = " /s", of = function(gun) return gun.FireSpd / 10 end },
  { name = "Magazine", unit = "", of = function(gun) return gun.BoxMagazine end },
  { name = "Accuracy", unit = " %", of = function(gun) return gun.Accu end },
  { name = "Range", unit = " m", of = function(gun) return gun.Range end },
  { name = "Reload", unit = " s", of = function(gun) return gun.Reload end, lessIsBetter = true },
}

local guns, chosen

-- The hero whose outfit brings the gun along.
local function bearerOf(gun)
  for _, skin in pairs(SkinCfgMgr.instance.ItemTableLuaTable) do
    if skin.GunEffectId == gun.GunEffectId then return HeroCfgMgr.instance:GetConfig(skin.HeroId) end
  end
end

function GunsPage:built()
  self:texts { Title = "Lobby_Guns" }
  for _, stat in ipairs(stats) do self:texts { ["Detail/" .. stat.name .. "/Label"] = "Stat_" .. stat.name } end
  self:click("Back", self.close)

  guns = sorted(GunCfgMgr.instance.ItemTableLuaTable, function(a, b) return a.Id < b.Id end)
  for _, stat in ipairs(stats) do
    stat.best = stat.of(guns[1])
    for _, gun in ipairs(guns) do stat.best = (stat.lessIsBetter and math.min or math.max)(stat.best, stat.of(gun)) end
  end
end

function GunsPage:shown(gunId)
  self:choose(GunCfgMgr.instance:GetConfig(gunId or 0) or chosen or guns[1])
  for i, gun in ipairs(guns) do
    if gun == chosen then self:find("List/View"):Get(ScrollView):Reveal(self:find("List/View/Rows").Children[i - 1]) end
  end
end

function GunsPage:translated() self:choose(chosen) end

function GunsPage:choose(gun)
  chosen = gun
  self:rows("List/View/Rows", guns, function(row, item)
    local isChosen = item == gun
    self:label(row, "Name").Text = item.Name
    self:sprite(row, "Icon").SpriteName = "Gun_" .. item.ImgId
    self:sprite(row, "Icon").Color = isChosen and UiTheme.Accent or UiTheme.QuietText
    self:find(row, "Mark"):SetActive(isChosen)
    self:click(row, function() self:choose(item) end)
  end)

  self:label("Detail/Name").Text = gun.Name
  self:label("Detail/Intro").Text = gun.Intro
  for _, stat in ipairs(stats) do
    local value = stat.of(gun)
    self:label("Detail/" .. stat.name .. "/Value").Text = digits(value) .. stat.unit
    local part = stat.lessIsBetter and stat.best / value or value / stat.best
    -- Beside a sniper's single shot all other damage would look like none.
    self:bar("Detail/" .. stat.name).Value = stat.name == "Damage" and math.sqrt(part) or part
  end
  local hero = bearerOf(gun)
  self:find("Detail/Bearer"):SetActive(hero ~= nil)
  if hero then
    self:sprite("Detail/Bearer").SpriteName = "Head_" .. hero.Icon
    self:label("Detail/Bearer/Name").Text = hero.Name
  end

  local shape = PrefabShapeCfgMgr.instance:GetConfig(GunEffectCfgMgr.instance:GetConfig(gun.GunEffectId).PrefabId)
  local stage = self:find("Detail/Stage/Gun")
  stage.LocalEuler = Vector3(0, 0, 0)
  -- As it lies in a hand it points down.
  self:model("Detail/Stage/Gun", "UIs/Weapons/" .. shape.PrefabName .. "_D", Vector3(-90, 90, 0))
  stage.LocalEuler = Vector3(0, -60, 0)
  TweenRotation.Start(stage, Vector3(0, -24, 0), 0.2)
end
