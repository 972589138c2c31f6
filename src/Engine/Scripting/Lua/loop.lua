-- Frame events and routines for scripts. The host steps them; an error ends only the listener or routine that raised it.
local host = ...
local create, resume, status, yield = coroutine.create, coroutine.resume, coroutine.status, coroutine.yield
local traceback, xpcall = debug.traceback, xpcall

if not jit then
  -- Lua 5.1's xpcall passes no arguments on.
  local plain = xpcall
  function xpcall(f, handler, ...)
    local arguments, count = { ... }, select("#", ...)
    return plain(function() return f(unpack(arguments, 1, count)) end, handler)
  end
end

local function describe(message) return traceback(tostring(message), 2) end

-- Listeners are called in order of adding; they may add and remove while one is called.
local function event()
  local listeners, removed = {}, false
  local self = {}

  function self.add(f)
    listeners[#listeners + 1] = f
    return f
  end

  function self.remove(f)
    for i = #listeners, 1, -1 do
      if listeners[i] == f then
        listeners[i], removed = false, true
        return
      end
    end
  end

  local function raise(a, b)
    for i = 1, #listeners do
      local f = listeners[i]
      if f then
        local ok, message = xpcall(f, describe, a, b)
        if not ok then host.log(message) end
      end
    end
    if removed then
      removed = false
      local kept = 0
      for i = 1, #listeners do
        local f = listeners[i]
        listeners[i] = nil
        if f then
          kept = kept + 1
          listeners[kept] = f
        end
      end
    end
  end

  return self, raise
end

local frame, physicsStep, afterUpdate
Loop = {}
Loop.frame, frame = event()
Loop.physicsStep, physicsStep = event()
Loop.afterUpdate, afterUpdate = event()

-- A routine waits for a time, for a frame, or for the end of a frame.
local now, frameNumber = 0, 0
local waiting, ending = {}, {}

local function go(routine, ...)
  if status(routine.thread) == "dead" then return end
  local ok, list, dueTime, dueFrame = resume(routine.thread, ...)
  if not ok then
    host.log(traceback(routine.thread, tostring(list)))
  elseif status(routine.thread) ~= "dead" and not routine.stopped then
    -- A plain yield waits one frame.
    if list ~= ending then list = waiting end
    routine.dueTime, routine.dueFrame = dueTime or now, dueFrame or frameNumber + 1
    list[#list + 1] = routine
  end
end

-- Takes out what is due first, so that a routine which waits again has its turn in the next round.
local due = {}

local function step(list)
  local kept, count = 0, #list
  local found = 0
  for i = 1, count do
    local routine = list[i]
    list[i] = nil
    if not routine.stopped then
      if now >= routine.dueTime and frameNumber >= routine.dueFrame then
        found = found + 1
        due[found] = routine
      else
        kept = kept + 1
        list[kept] = routine
      end
    end
  end
  for i = 1, found do
    local routine = due[i]
    due[i] = false
    if not routine.stopped then go(routine) end
  end
end

local function routines(time)
  now, frameNumber = time, frameNumber + 1
  step(waiting)
end

local function endOfFrame() step(ending) end

Routine = {}

-- Runs the function to its first yield and returns a handle for "stop".
function Routine.start(f, ...)
  local routine = { thread = create(f) }
  go(routine, ...)
  return routine
end

function Routine.stop(routine) routine.stopped = true end

-- Seconds of the game time that the host passes in.
function Routine.wait(seconds) yield(waiting, now + seconds, frameNumber + 1) end
function Routine.frames(count) yield(waiting, now, frameNumber + (count or 1)) end
function Routine.endOfFrame() yield(ending, now, frameNumber) end

function Routine.waitUntil(condition)
  while not condition() do Routine.frames(1) end
end

return frame, physicsStep, afterUpdate, routines, endOfFrame
