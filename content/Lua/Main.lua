-- The client's entry points into the scripts.

-- Everything above is loaded; no page exists yet.
function Main() end

-- After each engine scene: 0 the login, 1 the empty one in between, 2 the lobby, -1 a battle.
function OnLevelWasLoaded(scene) end

-- The phone's back button, when no dialog is open.
function close_order_ui() Page.back() end

-- Lifecycle events of LuaUnit objects, each with its id and its script's name.
local function tell(event, name, ...)
  local script = _G[name]
  if script and script[event] then script[event](...) end
end

function Start(object, name, id, objects) tell("unitStarted", name, id, object, objects) end
function OnEnable(id, name) tell("unitShown", name, id) end
function OnDisable(id, name) tell("unitHidden", name, id) end
function OnDestroy(id, name) tell("unitGone", name, id) end
