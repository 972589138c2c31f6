-- A panel that a script opens, fills and answers for. The program only hands over the root it hangs on.
local Locker = { secret = { 3, 1, 4 }, wheels = {}, tries = 0 }

local function turn(wheel)
  wheel.value = (wheel.value + 1) % 10
  wheel.label.Text = tostring(wheel.value)
  wheel.label.Object.LocalScale = Vector3(1.3, 1.3, 1)
  TweenScale.Start(wheel.label.Object, Vector3(1, 1, 1), 0.12)
end

local function say(text, colour)
  Locker.message.Text = text
  Locker.message.Color = colour
end

local function try()
  Locker.tries = Locker.tries + 1
  for i, wheel in ipairs(Locker.wheels) do
    if wheel.value ~= Locker.secret[i] then
      say("Wheel " .. i .. " does not catch (try " .. Locker.tries .. ")", Theme.Theirs)
      return false
    end
  end
  say("Click! Somebody left a sandwich in here.", Theme.Good)
  return true
end

function Locker.Open(root)
  local page = Assets.Find(Template, "Pages/Locker"):Instantiate(root)
  local grid = page:Find("Card/Wheels")
  for i = 1, 3 do
    local button = Assets.Find(Template, "UIs/Common/QuietButton"):Instantiate(grid)
    button:Get(Sprite).Size = Vector2(96, 96)
    local wheel = { value = 0, label = button:Find("Label"):Get(Label) }
    wheel.label.FontSize, wheel.label.Text = 44, "0"
    wheel.label.Size = Vector2(80, 60)
    button:Get(Button).Clicked:Add(function() turn(wheel) end)
    Locker.wheels[i] = wheel
  end
  grid:Get(Grid):Reposition()
  Locker.message = page:Find("Card/Message"):Get(Label)
  page:Find("Card/Open"):Get(Button).Clicked:Add(try)

  -- It plays by itself until it is clicked.
  Routine.start(function()
    for round = 1, 4 do
      for i, wheel in ipairs(Locker.wheels) do
        if round <= Locker.secret[i] then turn(wheel) end
      end
      Routine.wait(0.15)
    end
    try()
  end)
end

return Locker
