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

-- The text of a key in the player's language. {0}, {1} … stand for further values.
function text(key, ...)
  local values = { ... }
  return (Language.GetValue(key):gsub("{(%d+)}", function(index) return tostring(values[index + 1]) end))
end

-- Applies the separators of the player's language: 1,234.5 or 1.234,5.
local function marked(number)
  local point, comma = Language.GetValue("Number_Marks"):match("(.)(.)")
  return (number:gsub("[.,]", { ["."] = point, [","] = comma }))
end

-- At most so many decimals, without trailing zeros: 12, 0.5, 1.25.
function digits(number, most)
  return marked((string.format("%." .. (most or 2) .. "f", number):gsub("(%..-)0+$", "%1"):gsub("%.$", "")))
end

-- Plays a sound of the interface, such as "ui_buy".
function playSound(name) UIAudioManager.Instance:PlaySound(name, 1, false) end

-- 125 seconds as "2:05".
function minutes(seconds) return string.format("%d:%02d", math.floor(seconds / 60), seconds % 60) end

-- 12480 as "12,480".
function thousands(number)
  local text, count = string.format("%d", number)
  repeat text, count = text:gsub("^(-?%d+)(%d%d%d)", "%1,%2") until count == 0
  return marked(text)
end
