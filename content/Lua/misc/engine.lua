-- The engine's classes are globals: Scene instead of Engine.Scene. Rare ones are bound on first use.
setmetatable(_G, { __index = Engine })

local json = require "cjson"

local function withoutNulls(value)
  if value == json.null then return nil end
  if type(value) == "table" then
    for key, inner in pairs(value) do value[key] = withoutNulls(inner) end
  end
  return value
end

-- A JSON object of the program, or a text, as a plain table. What is null is missing.
function readJson(data)
  return withoutNulls(json.decode(tostring(data)))
end

-- {0}, {1} … in a text stand for the further values.
function fill(text, ...)
  local values = { ... }
  return (text:gsub("{(%d+)}", function(index) return tostring(values[index + 1]) end))
end

-- The text of a key in the player's language, filled.
function text(key, ...) return fill(Language.GetValue(key), ...) end

-- At most so many decimals, as the player's language writes them: 12, 0.5, 1.25.
function digits(number, most) return Language.Number(number, most or 2) end

-- Plays a sound of the interface, such as "ui_buy".
function playSound(name) UIAudioManager.Instance:PlaySound(name, 1, false) end

-- 125 seconds as "2:05".
function minutes(seconds) return string.format("%d:%02d", math.floor(seconds / 60), seconds % 60) end

-- 12480 as "12,480".
function thousands(number) return Language.Number(number, 0) end
