-- The Lua side of the bridge to C#. Host functions return true and their results, or false and
-- a message; the wrappers below raise it here, where an error can't unwind through C# frames.
local host = ...
local error, getmetatable, pairs, rawget, rawset, select, setmetatable, tostring, type =
  error, getmetatable, pairs, rawget, rawset, select, setmetatable, tostring, type
local trace = debug.traceback

local function check(ok, ...)
  if ok then return ... end
  error((...), 3)
end

local function wrap(f, results)
  if results == 0 then
    return function(...)
      local ok, message = f(...)
      if not ok then error(message, 2) end
    end
  elseif results == 1 then
    return function(...)
      local ok, result = f(...)
      if ok then return result end
      error(result, 2)
    end
  end
  return function(...) return check(f(...)) end
end

local function traceback(message)
  return trace(tostring(message), 2)
end

-- Paths such as "Panel.Open", split once.
local paths = {}

local function find(path)
  local keys = paths[path]
  if not keys then
    keys = {}
    for key in path:gmatch("[^.]+") do keys[#keys + 1] = key end
    paths[path] = keys
  end
  local value = rawget(_G, keys[1])
  for i = 2, #keys do
    if type(value) ~= "table" then return nil end
    value = value[keys[i]]
  end
  return value
end

local function call(path, ...)
  local f = find(path)
  if type(f) == "function" then return f(...) end
end

-- Members are resolved once per type and cached here.
local function learn(id, key, static, functions, getters, setters)
  if type(key) ~= "string" then return false end
  local _, f, get, set, results = host.member(id, key, static)
  if f then functions[key] = wrap(f, results) end
  getters[key], setters[key] = get, set
  return f or get or set
end

local function calculation(sign)
  return wrap(function(a, b) return host.calculate(sign, a, b) end, 1)
end

local long = {
  __add = calculation("+"), __sub = calculation("-"), __mul = calculation("*"), __div = calculation("/"),
  __mod = calculation("%"), __lt = calculation("<"), __le = calculation("<="),
  __unm = function(a) return 0 - a end,
}

local toText, equal, toInt = wrap(host.text, 1), wrap(host.equal, 1), wrap(host.toInt, 1)
local combine, remove = wrap(host.combine, 1), wrap(host.remove, 1)

-- The metatable of all objects of one type.
local function newMetatable(id, name, kind, operators)
  local functions, getters, setters, absent = {}, {}, {}, {}
  local meta = { __name = name, __metatable = name }

  local function find(key)
    local _, f = host.member(id, key, false)
    return f or false
  end

  -- An item, or nil and what is wrong. A missing entry of a dictionary is nil, as in a table; a list's item must exist.
  local getItem, tryGet, setItem

  local function item(object, key)
    if getItem == nil then getItem, tryGet = find("get_Item"), find("TryGetValue") end
    if getItem and tryGet then
      local ok, found, value = tryGet(object, key)
      if not ok then return nil, found end
      if found then return value end
      return nil
    end
    if getItem then
      local ok, value = getItem(object, key)
      if ok then return value end
      if type(key) ~= "string" then return nil, value end
    end
    return nil, name .. " has no member '" .. tostring(key) .. "'"
  end

  function meta.__index(object, key)
    local f = functions[key]
    if f then return f end
    local get = getters[key]
    if get then
      local ok, value = get(object)
      if ok then return value end
      error(value, 2)
    end
    if not absent[key] then
      if learn(id, key, false, functions, getters, setters) then
        if functions[key] or getters[key] then return meta.__index(object, key) end
        error(name .. "." .. key .. " can only be written", 2)
      end
      absent[key] = true
    end
    local value, message = item(object, key)
    if message then error(message, 2) end
    return value
  end

  function meta.__newindex(object, key, value)
    local set, ok, message = setters[key]
    if not set and not functions[key] and not getters[key] and learn(id, key, false, functions, getters, setters) then
      set = setters[key]
    end
    if set then
      ok, message = set(object, value)
    elseif functions[key] or getters[key] then
      message = name .. "." .. key .. " can only be read"
    else
      if setItem == nil then setItem = find("set_Item") end
      if setItem then
        ok, message = setItem(object, key, value)
      else
        message = name .. " has no member '" .. tostring(key) .. "'"
      end
    end
    if not ok then error(message, 2) end
  end

  function meta.__len(object)
    if getters.Count or learn(id, "Count", false, functions, getters, setters) then return object.Count end
    return object.Length
  end

  meta.__tostring = toText
  function meta.__concat(a, b) return tostring(a) .. tostring(b) end
  for event, f in pairs(operators) do meta[event] = wrap(f, 1) end

  if kind == "enum" then
    functions.ToInt = toInt
  elseif kind == "long" then
    for event, f in pairs(long) do meta[event] = f end
  elseif kind == "struct" then
    meta.__eq = meta.__eq or equal
  elseif kind == "delegate" then
    meta.__add, meta.__sub = combine, remove
    function meta.__call(object, ...) return object.Invoke(object, ...) end
  end
  return meta
end

-- The table of a class. Functions are cached in it on first use; fields and properties call into C# each time.
local function newClass(class, name, id, kind)
  local getters, setters, missing = {}, {}, {}
  local meta = { 0x56A30200, id, __name = name }

  function meta.__index(t, key)
    local get = getters[key]
    if get then
      local ok, value = get()
      if not ok then error(value, 2) end
      if kind == "enum" then rawset(t, key, value) end
      return value
    end
    if missing[key] then return nil end
    local functions = {}
    if learn(id, key, true, functions, getters, setters) then
      if functions[key] then
        rawset(t, key, functions[key])
        return functions[key]
      end
      if getters[key] then return meta.__index(t, key) end
    end
    missing[key] = true
    return nil
  end

  -- Scripts may add functions of their own to a class.
  function meta.__newindex(t, key, value)
    local set = setters[key]
    if not set and not getters[key] and not missing[key] then
      learn(id, key, true, {}, getters, setters)
      set = setters[key]
    end
    if set then
      local ok, message = set(value)
      if not ok then error(message, 2) end
    elseif getters[key] then
      error(name .. "." .. key .. " can only be read", 2)
    else
      rawset(t, key, value)
    end
  end

  function meta.__call(t, ...) return t.New(...) end
  function meta.__tostring() return "class " .. name end
  if kind == "enum" then
    rawset(class, "FromInt", wrap(function(value) return host.fromInt(id, value) end, 1))
  end
  return setmetatable(class, meta)
end

local function module(path)
  local t = _G
  for name in path:gmatch("[^.]+") do
    local inner = rawget(t, name)
    if inner == nil then
      inner = {}
      rawset(t, name, inner)
    end
    t = inner
  end
  return t
end

-- Defines a table entry lazily, on first access.
local function whenAsked(t, name, make)
  local meta = getmetatable(t)
  if not meta then
    meta = {}
    setmetatable(t, meta)
  end
  if not meta.waiting then
    local waiting, usual = {}, meta.__index
    meta.waiting = waiting
    function meta.__index(owner, key)
      local create = waiting[key]
      if create then
        waiting[key] = nil
        local value = create()
        rawset(owner, key, value)
        return value
      end
      if type(usual) == "function" then return usual(owner, key) end
      return usual and usual[key]
    end
  end
  meta.waiting[name] = make
end

local function register(path, name, id, kind, lazy)
  local t = module(path)
  local function make()
    if kind == "delegate" then
      return wrap(function(f) return host.callback(id, f) end, 1)
    end
    -- A module of that name may be there already: it holds the class's inner types.
    return newClass(rawget(t, name) or {}, name, id, kind)
  end
  if lazy then whenAsked(t, name, make) else rawset(t, name, make()) end
end

-- Iterates a C# collection: for key, value in each(collection) do.
local advance = wrap(host.advance, 2)

function each(collection)
  if type(collection) == "table" then return pairs(collection) end
  local ok, walker = host.walk(collection)
  if not ok then error(walker, 2) end
  return advance, walker
end

function print(...)
  local texts = { ... }
  for i = 1, select("#", ...) do texts[i] = tostring(texts[i]) end
  host.print(table.concat(texts, "\t"))
end

-- False for nil and for a destroyed engine object.
IsAlive = wrap(host.alive, 1)
EnumToInt = toInt

-- A 64-bit integer from a number or a string.
int64 = wrap(host.long, 1)

-- LuaJIT's machine code must lie within jump range of its library, where .NET may have reserved all address space.
-- LuaJIT would then flush its traces and retry forever, a hundred times slower than the interpreter.
if jit then
  local flushes, off = 0, jit.off
  jit.attach(function(what)
    if what ~= "flush" then return end
    flushes = flushes + 1
    if flushes == 5 then off() end
  end, "trace")
end

-- Modules come through the host's loader; "." and "/" in their names mean the same.
local plainRequire, hostLoad = require, wrap(host.load, 1)
package.cpath = ""
package.loaders = { package.loaders[1], hostLoad }

function require(name)
  if package.loaded[name] == nil and package.preload[name] == nil then name = name:gsub("%.", "/") end
  return plainRequire(name)
end

-- Bytecode is run unchecked, and a forged one reaches all memory. So only text is compiled.
local plainLoad, byte, concat = loadstring, string.byte, table.concat

function loadstring(text, name)
  if type(text) == "string" and byte(text) == 27 then return nil, "compiled scripts are not accepted" end
  return plainLoad(text, name)
end

function load(read, name)
  if type(read) ~= "function" then return loadstring(read, name) end
  local pieces = {}
  for piece in read do
    if piece == "" then break end
    pieces[#pieces + 1] = piece
  end
  return loadstring(concat(pieces), name or "=(load)")
end

local write = io.write
function io.write(...) write(...) end

-- What calls scripts back from native code, or begins a stack of its own, lets an endless recursion pass Lua's limits: it would end the
-- program. So each such call asks first whether the thread has room left.
local hasRoom = host.hasRoom

local function guarded(f)
  return function(...)
    local _, isRoomy = hasRoom()
    if not isRoomy then error("stack overflow", 2) end
    return f(...)
  end
end

string.gsub = guarded(string.gsub)
table.sort, table.foreach, table.foreachi = guarded(table.sort), guarded(table.foreach), guarded(table.foreachi)
coroutine.resume = guarded(coroutine.resume)
local plainWrap = coroutine.wrap
function coroutine.wrap(f) return guarded(plainWrap(f)) end

-- Scripts arrive over the network. This is all that they get of Lua's own libraries; whatever else a library has, or a later version
-- brings, is gone: programs, files, native code, other functions' variables. The host adds its own modules afterwards.
local world = {
  _G = "_G _VERSION assert collectgarbage error getfenv getmetatable ipairs load loadstring module next pairs pcall rawequal rawget rawset "
    .. "require select setfenv setmetatable tonumber tostring type unpack xpcall each print IsAlive EnumToInt int64 "
    .. "coroutine string table math bit os io debug package jit",
  coroutine = "create isyieldable resume running status wrap yield",
  string = "byte char find format gmatch gsub len lower match rep reverse sub upper",
  table = "concat foreach foreachi getn insert maxn move pack remove sort unpack",
  math = "abs acos asin atan atan2 ceil cos cosh deg exp floor fmod frexp huge ldexp log log10 max min mod modf pi pow rad random "
    .. "randomseed sin sinh sqrt tan tanh",
  bit = "arshift band bnot bor bswap bxor lshift rol ror rshift tobit tohex",
  os = "clock date difftime time",
  io = "write",
  debug = "traceback",
  package = "config cpath loaded loaders path preload seeall",
  jit = "arch flush off on os status version version_num",
}

-- A number such as 1LL would bring LuaJIT's foreign functions back, unless they were there before. The host keeps them, because LuaJIT
-- goes on using what belongs to them.
local loaded = package.loaded
local _, foreign = pcall(plainRequire, "ffi")
loaded.ffi = nil

-- The tables themselves are emptied, because more leads to them than their names: every text knows "string".
for name in pairs(package.preload) do package.preload[name] = nil end
for name, library in pairs(loaded) do
  local kept = {}
  for key in (world[name] or ""):gmatch("%S+") do kept[key] = true end
  for key in pairs(library) do
    if not kept[key] then library[key] = nil end
  end
  if not world[name] then loaded[name] = nil end
end

return traceback, find, call, newMetatable, register, unpack, setmetatable({}, { __mode = "v" }), setmetatable({}, { __mode = "k" }),
  {}, {}, setmetatable({}, { __mode = "v" }), guarded, foreign
