-- The result of two camps: the own one first, each by the figures that its rows show.
NormalResultView = {}

-- Called by the client.
function NormalResultView.ShowFrame(data)
  local record = ResultSheet.read(data)
  local result, camp = record.result, record.own.Camp
  local isWin = result.WinCamp == camp
  ResultSheet:open {
    record = record,
    isWin = isWin,
    outcome = text(isWin and "Lobby_Victory" or result.WinCamp == 0 and "Lobby_Draw" or "Lobby_Defeat"),
    score = string.format("[57BEFF]%d[-] : [FF5A5A]%d[-]", result.Score[camp], result.Score[3 - camp]),
    columns = { ResultSheet.kills, ResultSheet.deaths, ResultSheet.assists, ResultSheet.damage },
    players = sorted(result.Balance, function(a, b)
      if a.Camp ~= b.Camp then return a.Camp == camp end
      if a.KillNum ~= b.KillNum then return a.KillNum > b.KillNum end
      if a.AssistsTimes ~= b.AssistsTimes then return a.AssistsTimes > b.AssistsTimes end
      return a.damage > b.damage
    end),
  }
end
