-- The message bus of the scripts: lobby messages and client events by name, with their data as a plain table.
MsgM = {}

local listeners = {}

-- Subscribes a function; MsgM.off with the same function unsubscribes it.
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

-- Sends a request to the lobby. The response comes later, if at all, and has an "error" when the lobby refuses. A pending request is not
-- sent twice.
function MsgM.send(name, answered, ...)
  local lobby = NetController.Instance
  if not lobby.isConnected or lobby:checkHasSendSameOpcode(name, E_SocketChannel.GameLogic) then return end
  LoadingUI.Show(0) -- a sign without a mask, and only if the answer takes its time
  NetController.SendPackage(name, function(data)
    LoadingUI.Close()
    answered(readJson(data))
  end, nil, E_SocketChannel.GameLogic, ...)
end

-- The usual form of MsgM.send: shows the player the lobby's error, and calls back only on success.
function MsgM.ask(name, granted, ...)
  MsgM.send(name, function(data)
    if data.error then
      PromptBox.refuse(MsgM.reason(data))
    elseif granted then
      granted(data)
    end
  end, ...)
end

function MsgM.reason(answer) return text("ErrorList_" .. answer.error.code) end

-- Called by the client with every message, after its own handlers.
function MsgM.CSDispatch(name, data, extra)
  local called = listeners[name]
  if not called or #called == 0 then return end
  if type(data) == "userdata" then data = readJson(data) end
  for _, listener in ipairs { unpack(called) } do attempt(listener, data, extra) end
end
