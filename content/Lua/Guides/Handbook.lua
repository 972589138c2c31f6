-- The client's handbook, as the lobby's menu opens it.
Handbook = {}

local controlsTab, allEntries = 1, 0

function Handbook:open() CUIGuideHandbook.ShowFrame(nil, nil, controlsTab, allEntries) end
