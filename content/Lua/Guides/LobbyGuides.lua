-- The lobby's guides. A new player needs one click to reach a battle; the tour of the lobby waits until that battle is over.
LobbyGuides = {}

local firstBattle, tour = 20, 21
local finished = -1
local bubbleHalfWidth, bubbleHalfHeight, bubbleLift, margin = 220, 52, 100, 24

-- Each step highlights an object of a page until the player clicks it. "row" is its text in the guide table, "hole" the highlight's
-- radius. A step whose page is not the first one is left out when the guide is taken up again.
local guides = {
  [firstBattle] = {
    isDue = function() return true end,
    { row = 101, page = "LobbyPage", target = "Play", hole = 160 },
  },
  [tour] = {
    isDue = function() return GuideM.GetStep(tour) > 0 end,
    { row = 102, page = "LobbyPage", target = "Menu/Entries/Entry", hole = 116 },
    { row = 103, page = "HeroesPage", target = "Top/Back", hole = 56 },
    { row = 104, page = "LobbyPage", target = "Mode", hole = 160 },
  },
}

-- The guide that shows: { id, routine, click }.
local running

-- Hole, hand and bubble. The bubble stands on the side of the hole that has room.
local function highlight(step, target)
  local overlay, unit = GuideUI.instance, Screen.Height / 750
  local at, pixel = overlay.Object:ToLocal(target.Position), GuideM.GetDragUIPos(target)
  local side, away = (bubbleHalfWidth + margin) * unit, step.hole + bubbleHalfHeight + margin
  local x = math.max(side, math.min(pixel.X, Screen.Width - side))
  local y = pixel.Y + ((at.Y > 0 and -away or away) - bubbleLift) * unit
  overlay:ShowDialog(Vector3(x, y, 0), GuideCfgMgr.instance:GetConfig(step.row).StepIntro)
  overlay.maskCircle:AttentionCenter(math.floor(at.X), math.floor(at.Y), step.hole, 0.3)
  GuideM.ShowGestureTips(target)
end

local function play(id, number, step)
  local page, guide = _G[step.page], guides[id]
  if not page:isSeen() then return end
  Routine.frames(2) -- anchors and grids settle
  local target, isClicked = page:find(step.target), false
  running.click = GuideM.DispatchService(GuideM.ClickUI(target, function()
    isClicked = true
    GuideM.SetStep(id, number == #guide and finished or number + 1)
  end))
  local width, height
  while not isClicked and GuideUI.instance do
    if width ~= Screen.Width or height ~= Screen.Height then
      width, height = Screen.Width, Screen.Height
      Routine.frames(2)
      if GuideUI.instance then highlight(step, target) end
    end
    Routine.frames(1)
  end
  if GuideUI.instance then GuideUI.instance.UIDialog:SetActive(false) end
end

local function run(id)
  GuideUI.instance:ShowDisableBtn()
  GuideUI.instance:EnableMask()
  running = { id = id }
  running.routine = Routine.start(function()
    for number = math.max(GuideM.GetStep(id), 1), #guides[id] do play(id, number, guides[id][number]) end
    if GuideUI.instance and not GuideM.IsFinish(id) then GuideM.SetStep(id, finished) end
  end)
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
  if GuideM.IsFinish(firstBattle) and GuideM.GetStep(tour) == 0 then GuideM.SetStep(tour, 1) end
end)
