-- The lobby as the client enters, shows and leaves it.
MainScene = {}

function MainScene.OnSceneEnter()
  -- The room's record ends with each battle; without a new one the next invitation would go unheard.
  if BattleRoomDataCtrl then BattleRoomDataCtrl.instance() end
  MsgM.ask("ServerInfo") -- tells the client which places for gun parts are open
  ResultSheet.askForUnseen()
end

function MainScene.OnSceneReady() end

function MainScene.CloseLoadUI()
  MainScene.isShown = true
  MainScene.isPassage = GuideBattleOperate.goOn() -- from one lesson to the next
  if not MainScene.isPassage then ResultSheet.showUnseen() end
end

function MainScene.OnSceneExit() MainScene.isShown = false end
