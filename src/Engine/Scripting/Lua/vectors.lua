-- Vectors, quaternions and colours as plain tables with arithmetic: cheap in scripts, copied when they cross.
local host, firstKind = ...

-- Each type's code is generated from one template, expanded for every field: "a.% + b.%" becomes "a.X + b.X, a.Y + b.Y".
local text = [[
local class, kind, member = ...
local setmetatable, type, sqrt = setmetatable, type, math.sqrt
local meta = { kind }
local function new({%}) return setmetatable({ {% = %} }, meta) end

meta.__add = function(a, b) return new({a.% + b.%}) end
meta.__sub = function(a, b) return new({a.% - b.%}) end
meta.__unm = function(a) return new({-a.%}) end
meta.__mul = function(a, b)
  if type(a) == "number" then return new({a * b.%}) end
  if type(b) == "number" then return new({a.% * b}) end
  return new({a.% * b.%})
end
meta.__div = function(a, b)
  if type(b) == "number" then return new({a.% / b}) end
  return new({a.% / b.%})
end
meta.__eq = function(a, b) return {a.% == b.%|and} end
meta.__tostring = function(a) return "<" .. table.concat({ {a.%} }, ", ") .. ">" end

local methods = {}
meta.__index = function(t, key)
  local method = methods[key] or member(key)
  if not method then error(class .. " has no member '" .. tostring(key) .. "'", 2) end
  methods[key] = method
  return method
end
methods.Length = function(a) return sqrt({a.% * a.%|+}) end
methods.LengthSquared = function(a) return {a.% * a.%|+} end
methods.Dot = function(a, b) return {a.% * b.%|+} end
methods.Normalized = function(a)
  local length = sqrt({a.% * a.%|+})
  if length < 1e-5 then return new({a.% * 0}) end
  return new({a.% / length})
end

return meta, function({%}) return new({% or 0}) end, new, methods
]]

local function write(fields)
  return (text:gsub("{([^{}\n]-%%[^{}\n]-)}", function(pattern)
    local part, joint = pattern:match("^(.-)|(.+)$")
    local parts = {}
    for field in fields:gmatch(".") do
      parts[#parts + 1] = ((part or pattern):gsub("%%", field))
    end
    return table.concat(parts, joint and " " .. joint .. " " or ", ")
  end))
end

local function define(class, kind, fields)
  -- Asked once: a script may put another table in the class's place later.
  local id = getmetatable(_G[class])[2]
  local function member(key)
    local _, f = host.member(id, key, false)
    return f and function(...)
      local ok, result = f(...)
      if ok then return result end
      error(result, 2)
    end
  end
  local meta, create, new, methods = assert(loadstring(write(fields), "=" .. class))(class, kind, member)
  rawset(_G[class], "New", create)
  return meta, new, methods
end

local vector2 = define("Vector2", firstKind, "XY")
local vector3, newVector3, methods3 = define("Vector3", firstKind + 1, "XYZ")
local vector4 = define("Vector4", firstKind + 2, "XYZW")
local quaternion, newQuaternion = define("Quaternion", firstKind + 3, "XYZW")
local color = define("Color", firstKind + 4, "RGBA")

function methods3.Cross(a, b)
  return newVector3(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X)
end

-- A quaternion rotates a vector, or composes with another.
quaternion.__mul = function(q, v)
  if getmetatable(v) == vector3 then
    local x, y, z, w = q.X, q.Y, q.Z, q.W
    local tx, ty, tz = 2 * (y * v.Z - z * v.Y), 2 * (z * v.X - x * v.Z), 2 * (x * v.Y - y * v.X)
    return newVector3(v.X + w * tx + y * tz - z * ty, v.Y + w * ty + z * tx - x * tz, v.Z + w * tz + x * ty - y * tx)
  end
  return newQuaternion(
    q.W * v.X + q.X * v.W + q.Y * v.Z - q.Z * v.Y,
    q.W * v.Y + q.Y * v.W + q.Z * v.X - q.X * v.Z,
    q.W * v.Z + q.Z * v.W + q.X * v.Y - q.Y * v.X,
    q.W * v.W - q.X * v.X - q.Y * v.Y - q.Z * v.Z)
end

local newColor = rawget(Color, "New")
rawset(Color, "New", function(r, g, b, a) return newColor(r, g, b, a or 1) end)

return vector2, vector3, vector4, quaternion, color
