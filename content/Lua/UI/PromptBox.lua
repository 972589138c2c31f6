-- A toast: a short message that disappears by itself.
PromptBox = Page.new("PromptBox", "UIs/PromptBoxUI/PromptBox")
PromptBox.isLoose = true

local seconds = 2.5
local going

-- Also called by the client.
function PromptBox.ShowMessage(message) PromptBox:open(message) end

-- The answer to something that the player can't do.
function PromptBox.refuse(message)
  playSound "ui_error"
  PromptBox.ShowMessage(message)
end

function PromptBox:shown(message)
  self:label("Message/Text").Text = message
  self.object:Get(Panel).Alpha = 1
  self.object.LocalPosition = Vector3(0, 40, 0)
  TweenPosition.Start(self.object, Vector3(0, 0, 0), 0.2)
  if going then Routine.stop(going) end
  going = Routine.start(function()
    Routine.wait(seconds)
    -- A scene change takes the line with it.
    if not self.isOpen then return end
    TweenAlpha.Start(self.object, 0, 0.3)
    Routine.wait(0.3)
    self:close()
  end)
end
