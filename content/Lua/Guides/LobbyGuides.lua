-- The lobby's guides. A new player needs one click to reach a battle; the tour of the lobby waits until that battle is over.
LobbyGuides = {}

local firstBattle, heroes, modes = 20, 21, 23
local finished = -1
local bubbleHalfWidth, bubbleHalfHeight, bubbleLift, margin, holeRadius = 220, 52, 100, 32, 6

-- Each guide highlights an object of the lobby's page until the player clicks it. "row" is its text in the guide table. The next guide
-- waits until the player is back in the lobby, so the page that the click opens can be explored freely.
local guides = {
  [firstBattle] = { row = 101, target = "Play", isDue = function() return true end },
  [heroes] = { row = 102, target = "Menu/Entries/Entry", isDue = function() return GuideM.GetStep(heroes) > 0 end },
  [modes] = { row = 103, target = "Mode", isDue = function() return GuideM.IsFinish(heroes) end },
}

-- The guide that shows: { id, routine, click }.
local running

-- Hole, hand and bubble. The bubble stands on the side of the hole that has room.
local function highlight(guide, target)
  local overlay, unit, size = GuideUI.instance, Screen.Height / 750, LobbyPage:sprite(guide.target).Size
  local at, pixel = overlay.Object:ToLocal(target.Position), GuideM.GetDragUIPos(target)
  local side, away = (bubbleHalfWidth + margin) * unit, size.Y / 2 + bubbleHalfHeight + margin
  local x = math.max(side, math.min(pixel.X, Screen.Width - side))
  local y = pixel.Y + ((at.Y > 0 and -away or away) - bubbleLift) * unit
  overlay:ShowDialog(Vector3(x, y, 0), GuideCfgMgr.instance:GetConfig(guide.row).StepIntro)
  overlay.maskCircle.Stretch = size
  overlay.maskCircle:AttentionCenter(math.floor(at.X), math.floor(at.Y), holeRadius, 0.3)
  GuideM.ShowGestureTips(target)
end

local function play(id)
  Routine.frames(2) -- anchors and grids settle
  local target = LobbyPage:find(guides[id].target)
  running.click = GuideM.DispatchService(GuideM.ClickUI(target, function() GuideM.SetStep(id, finished) end))
  local width, height
  while GuideUI.instance do
    if width ~= Screen.Width or height ~= Screen.Height then
      width, height = Screen.Width, Screen.Height
      Routine.frames(2)
      if GuideUI.instance then highlight(guides[id], target) end
    end
    Routine.frames(1)
  end
end

local function run(id)
  GuideUI.instance:ShowDisableBtn()
  GuideUI.instance:EnableMask()
  running = { id = id }
  running.routine = Routine.start(function() play(id) end)
end

local function stop()
  if not running then return end
  Routine.stop(running.routine)
  if running.click then running.click:Finish() end
  running = nil
end

-- Nothing else claims the player, and no other guide has begun in this frame.
local function isQuiet()
  return not running and MainScene.isShown and not MainScene.isPassage and LobbyPage:isSeen()
    and not NewSystemSettingUI.isOpen and not PopupM.IsBoolDialogShowing() and not PopupM.IsMessageDialogShowing()
end

for id, guide in pairs(guides) do
  GuideM.RegisterGuideLuaFun(id,
    function() return isQuiet() and guide.isDue() end,
    function() run(id) end,
    -- The overlay goes with its scene; the guide is then taken up again in the next lobby.
    function() return GuideM.IsFinish(id) or running ~= nil and running.id == id and not GuideUI.instance end,
    stop)
end

function LobbyGuides.skip()
  for id in pairs(guides) do
    if not GuideM.IsFinish(id) then GuideM.SetStep(id, finished) end
  end
end

MsgM.on("RoomBattleEnd", function()
  if GuideM.IsFinish(firstBattle) and GuideM.GetStep(heroes) == 0 then GuideM.SetStep(heroes, 1) end
end)
