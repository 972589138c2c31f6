-- Modules that scripts expect of their engine and that LuaJIT lacks.
local json, struct, guarded, openLpeg = ...

local function check(ok, ...)
  if ok then return ... end
  error((...), 3)
end

local function checked(functions)
  local module = {}
  for name, f in pairs(functions) do
    module[name] = function(...) return check(f(...)) end
  end
  return module
end

-- The safe form returns nil and the message instead of raising it.
local function safe(f)
  return function(...)
    local ok, result = f(...)
    if ok then return result end
    return nil, result
  end
end

local cjson = checked(json)
cjson._NAME = "cjson"
cjson.null = select(2, json.null())
cjson.array_mt = { __name = "array" }
cjson.empty_array_mt = cjson.array_mt
cjson.empty_array = setmetatable({}, cjson.array_mt)
json.use_array_mt(cjson.array_mt)
cjson.use_array_mt = nil

local cjsonSafe = setmetatable({ encode = safe(json.encode), decode = safe(json.decode) }, { __index = cjson })

package.loaded["cjson"] = cjson
package.loaded["cjson.safe"] = cjsonSafe
package.loaded["struct"] = checked(struct)

-- A placeholder, so that scripts which only require the module still load. Any use raises an error.
local function absent(name, reason)
  return setmetatable({}, {
    __index = function(_, member)
      error("the module '" .. name .. "' " .. reason .. ": '" .. tostring(member) .. "' is missing", 2)
    end,
  })
end

local lpeg = openLpeg and openLpeg("lpeg")
-- Who can call a pattern's __gc in the middle of a match lets native code run on freed memory.
if lpeg then
  getmetatable(lpeg.P(true)).__metatable = "pattern"
  lpeg.match = guarded(lpeg.match)
end
package.loaded["lpeg"] = lpeg or absent("lpeg", "is not installed (on Debian, lua-lpeg)")
package.loaded["pb"] = absent("pb", "is not part of this script engine")
