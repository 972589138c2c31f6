-- A gun's figures, with its level and parts, and the row that shows one. All pages take them from here, so that they agree.
GunStats = {}

local component = EnumToInt(ItemType.WeaponComponent)

-- Guns of one class share their upgrades: the player's most trained one counts for all of them. Nil without any, and for a mecha's gun.
function GunStats.trained(gun)
  if not Armory.bearerOf(gun) then return end
  local best
  for _, own in each(Model.instance().weapons) do
    if own.configData.Type == gun.Type and (not best or own.exp > best.exp) then best = own end
  end
  return best
end

function GunStats.level(gun)
  local own = GunStats.trained(gun)
  return own and math.max(own.level, 1) or 1
end

local function grown(column)
  return function(gun) return gun[column] + (GunStats.level(gun) - 1) * gun[column .. "Inc"] end
end

-- "bare" is the figure without parts. Parts change it by their "column": by a percentage, unless it "isAdded". "unit" is a text around it.
GunStats.damage = { name = "Stat_Damage", column = "Dam", bare = grown "Dam" }
GunStats.fireRate = { name = "Stat_FireRate", column = "FireSpd", unit = "Stat_PerSecond", bare = function(gun) return gun.FireSpd / 10 end }
GunStats.magazine = { name = "Stat_Magazine", column = "BoxMagazine", bare = grown "BoxMagazine", isWhole = true }
GunStats.accuracy = { name = "Stat_Accuracy", unit = "Stat_Percent", bare = grown "Accu" }
GunStats.range = { name = "Stat_Range", column = "Range", unit = "Stat_Metres", bare = grown "Range" }
GunStats.reload = { name = "Stat_Reload", column = "Reload", unit = "Lobby_Seconds", decimals = 2, bare = grown "Reload", lessIsBetter = true }
GunStats.crit = { name = "Parts_Crit", column = "Crit", unit = "Stat_Percent", bare = grown "Crit", isAdded = true }
GunStats.pierce = { name = "Parts_Pierce", column = "ArmorPass", unit = "Stat_Percent", bare = grown "ArmorPass", isAdded = true }
GunStats.speed = { name = "Stat_Speed", column = "Spd", unit = "Stat_Percent", bare = function() return 100 end }

-- The item rows fitted on a page of parts, by slot.
function GunStats.partsOf(page)
  local parts = {}
  for _, place in pairs(RemouldCfgMgr.instance.ItemTableLuaTable) do
    local mounted = page:getremouldItemDataById(place.Id).itemData
    parts[place.Id] = mounted and mounted.configData
  end
  return parts
end

local function bonusOf(stat, part) return stat.column and PartAttrCfgMgr.instance:GetConfig(part.EffectId)[stat.column] or 0 end

function GunStats.bonus(stat, parts)
  local sum = 0
  for _, part in pairs(parts) do sum = sum + bonusOf(stat, part) end
  return sum
end

local function raised(stat, bare, bonus)
  local value = stat.isAdded and bare + bonus or bare * (1 + bonus / 100)
  return stat.isWhole and math.ceil(value - 0.5) or value -- rounded as in battle
end

function GunStats.value(stat, gun, parts) return raised(stat, stat.bare(gun), GunStats.bonus(stat, parts)) end

-- The value of a full bar: the best gun with the best parts in all slots.
local function best(stat)
  local better = stat.lessIsBetter and math.min or math.max
  local bare, bonus, byKind = nil, 0, {}
  for _, gun in pairs(GunCfgMgr.instance.ItemTableLuaTable) do bare = better(bare or stat.bare(gun), stat.bare(gun)) end
  for _, part in pairs(ItemCfgMgr.instance.ItemTableLuaTable) do
    if part.ItemType == component then byKind[part.ItemSubType] = better(byKind[part.ItemSubType] or 0, bonusOf(stat, part)) end
  end
  for _, place in pairs(RemouldCfgMgr.instance.ItemTableLuaTable) do bonus = bonus + (byKind[place.Type] or 0) end
  return raised(stat, bare, bonus)
end

-- Fills a row made from UIs/Lobby/Stat. The change stands right behind the figure that it belongs to; "changeUnit" is a text around it, and
-- "level" that text's second value.
function GunStats.show(page, row, stat, value, change, changeUnit, level)
  local figure, difference = page:label(row, "Value"), page:label(row, "Change")
  page:label(row, "Label").Text = text(stat.name)
  local written = digits(value, stat.decimals or 1)
  figure.Text = stat.unit and text(stat.unit, written) or written

  stat.best = stat.best or best(stat)
  local share = stat.lessIsBetter and stat.best / value or value / stat.best
  -- Beside a sniper's single shot all other damage would look like none.
  page:bar(row).Value = stat == GunStats.damage and math.sqrt(share) or share

  local amount = digits(math.abs(change), 1)
  difference.Text = amount == "0" and "" or (change > 0 and "+" or "−") .. (changeUnit and text(changeUnit, amount, level) or amount)
  difference.Color = (change > 0) ~= (stat.lessIsBetter or false) and UiTheme.Good or UiTheme.Theirs
  local at = difference.Object.LocalPosition
  difference.Object.LocalPosition = Vector3(figure.PrintedSize.X + 8 - row:Get(Widget).Width / 2, at.Y, 0)
end
