-- What the client reads before it knows any page.

-- Scripts to load, in this order: { name, isFolder }. Folders end in "/"; every script in them is loaded.
PRE_LOAD_LUA_NAMES_AND_DIRECTORYS = { -- before the login
  { "Lobby/MsgM", false },
  { "Lobby/SDKMsgM", false },
  { "UI/Page", false },
  { "UI/PromptBox", false },
  { "System/Words", false },
}

LOAD_LUA_NAMES_AND_DIRECTORYS = { -- on the way from the login to the lobby
  { "Lobby/GameManager", false },
  { "Lobby/MainScene", false },
  { "Lobby/Shop", false },
  { "Lobby/GunStats", false },
  { "Lobby/Armory", false },
  { "Lobby/GunParts", false },
  { "UI/Figure", false },
  { "Panel/TopbarUI", false },
  { "Panel/tabhost/TabhostUI", false },
  { "Panel/systemsetting/", true },
  { "Pages/", true },
  { "Results/", true },
  { "Guides/", true },
}

-- Templates that the lobby preloads behind its loading bar, so that they open at once.
UI_CACHE_PREFAB = {
  ["UIs/Lobby/Lobby"] = true,
  ["UIs/Lobby/Heroes"] = true,
  ["UIs/Lobby/Guns"] = true,
  ["UIs/Lobby/Parts"] = true,
  ["UIs/Lobby/Friends"] = true,
  ["UIs/Lobby/Settings"] = true,
  ["UIs/Lobby/Play"] = true,
  ["UIs/Lobby/Profile"] = true,
  ["UIs/Lobby/Help"] = true,
}
