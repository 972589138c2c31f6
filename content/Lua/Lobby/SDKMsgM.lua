-- What the phone tells by itself.
SDKOpcode = { notification = "kelvoasdk_onreceivenotification" }
SDKMsgM = {}

-- Whoever wants to know listens to it like to a message of the lobby.
function SDKMsgM.CSDispatch(name, json) MsgM.CSDispatch(name, readJson(json)) end
