-- The ways into and out of the lessons: two tutorials without a server, and a duel in a real room.
GuideBattleOperate = {}

local duel = 3

-- For each lesson, the guide whose step remembers it.
GuideBattleOperate.guides = { 2, 4, 22 }

-- The duel is asked for in the lobby, since leaving another battle would take the new room's record with it.
local isDuelWanted = false
local briefing

local function stopBriefing()
  if briefing then Routine.stop(briefing) end
  briefing = nil
end

local function startDuel()
  isDuelWanted = false
  stopBriefing()
  LuaScriptsInitManager.instance:StartNewbie()
  briefing = Routine.start(function()
    Routine.waitUntil(function() return GuideUI.instance and GuideUI.instance.guideHandbookBtn.ActiveSelf end)
    GuideUI.instance:ShowDisableBtn()
    GuideUI.instance:ShowDialog(text "Lesson_Duel", Vector3(0, 0, 0))
  end)
end

-- Lesson 1, 2 or 3, from anywhere.
function GuideBattleOperate.play(lesson)
  if lesson ~= duel then
    NewbieUnitTest.Load(lesson)
  elseif MainScene.isShown then
    startDuel()
  else
    isDuelWanted = true
    GuideBattleOperate.toLobby()
  end
end

function GuideBattleOperate.toLobby()
  NScene.WhenIdle(function() ResultUIMgr.ReturnBattleHall() end)
end

-- Called when the lobby is ready. True when the player is only passing through on the way to the duel.
function GuideBattleOperate.goOn()
  stopBriefing()
  if not isDuelWanted then return false end
  startDuel()
  return true
end

-- Called by the client: by the overlay's skip button, or when a guide step times out.
function GuideBattleOperate.OverNewbie()
  if MainScene.isShown then return LobbyGuides.skip() end
  if PopupM.IsBoolDialogShowing() then return end
  PopupM.ShowBoolDialog(text "GuideUI_06", text "Lesson_Leave", text "Popup_01", text "Popup_02", function()
    -- Any step keeps the first lesson from starting at the next login; only a finished one gets its tick.
    local first = GuideBattleOperate.guides[1]
    if GuideM.GetStep(first) == 0 then GuideM.SetStep(first, 1) end
    if GuideUI.instance then GuideUI.instance:StopNewbieBehaviour() end
    GuideBattleOperate.toLobby()
  end, nil)
end

MsgM.on("LuaStartNewbeeBattle", function(record)
  stopBriefing()
  Ferrow.UI.CUIPage.CloseAllPage()
  GuideBattlePopup.ShowFrame(duel, record.result.WinCamp ~= ResultSheet.ownOf(record).Camp)
end)
