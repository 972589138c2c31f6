-- Notifications from the native platform.
SDKOpcode = { notification = "kelvoasdk_onreceivenotification" }
SDKMsgM = {}

-- Forwarded to MsgM, so that listeners subscribe as to a lobby message.
function SDKMsgM.CSDispatch(name, json) MsgM.CSDispatch(name, readJson(json)) end
