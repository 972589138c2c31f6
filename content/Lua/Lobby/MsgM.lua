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

-- Asks the lobby. The answer comes later, if it comes, and has an "error" when the lobby refuses. A request that is still on its way
-- is not sent twice.
function MsgM.send(name, answered, ...)
  local lobby = NetController.Instance
  if not lobby.isConnected or lobby:checkHasSendSameOpcode(name, E_SocketChannel.GameLogic) then return end
  LoadingUI.Show(0) -- a sign without a mask, and only if the answer takes its time
  NetController.SendPackage(name, function(data)
    LoadingUI.Close()
    answered(readJson(data))
  end, nil, E_SocketChannel.GameLogic, ...)
end

-- The same for most requests: the player is told why the lobby refuses, and only a granted one is answered.
function MsgM.ask(name, granted, ...)
  MsgM.send(name, function(data)
    if data.error then
      PromptBox.ShowMessage(MsgM.reason(data))
    elseif granted then
      granted(data)
    end
  end, ...)
end

function MsgM.reason(answer) return text("ErrorList_" .. answer.error.code) end

-- Called by the client with every message, after its own code has heard it.
function MsgM.CSDispatch(name, data, extra)
  local called = listeners[name]
  if not called or #called == 0 then return end
  if type(data) == "userdata" then data = readJson(data) end
  for _, listener in ipairs { unpack(called) } do attempt(listener, data, extra) end
end
