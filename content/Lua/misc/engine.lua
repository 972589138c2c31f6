-- The engine's classes are plain words: Scene instead of Engine.Scene. Rare ones appear when a script first names them.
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
