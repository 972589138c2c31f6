GameManager = {}

-- The lobby is loaded: open what the player sees first.
function GameManager.OnInitOK()
  LobbyPage:open()
  local account = Model.instance()
  if account.isOnceAgainBattle then PlayPage:open(true) end
  account.isOnceAgainBattle = false
end
