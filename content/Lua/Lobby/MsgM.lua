-- What the lobby says, and what the client has to tell: messages by name, with their data as a plain table.
MsgM = {}

local listeners = {}

-- The same function takes itself off again.
function MsgM.on(name, f)
  listeners[name] = listeners[name] or {}
  table.insert(listeners[name], f)
end

function MsgM.off(name, f)
  for i, listener in ipairs(listeners[name] or {}) do
    if listener == f then
      table.remove(listeners[name], i)
      return
    end
  end
end

-- Asks the lobby. The answer comes later, if it comes; the player is told why the lobby refuses. A request that is still on its way is
-- not sent twice.
function MsgM.ask(name, answered, ...)
  NetController.SendPackage(name, function(data)
    data = readJson(data)
    if data.error then
      PromptBox.ShowMessage(text("ErrorList_" .. data.error.code))
    elseif answered then
      answered(data)
    end
  end, nil, E_SocketChannel.GameLogic, ...)
end

-- Called by the client with every message, after its own code has heard it.
function MsgM.CSDispatch(name, data, extra)
  local called = listeners[name]
  if not called or #called == 0 then return end
  if type(data) == "userdata" then data = readJson(data) end
  for _, listener in ipairs { unpack(called) } do attempt(listener, data, extra) end
end
