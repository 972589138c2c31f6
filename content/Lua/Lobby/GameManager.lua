GameManager = {}

-- The lobby is loaded: open what the player sees first.
function GameManager.OnInitOK()
  if LobbyPage then LobbyPage:open() end
end
