-- The choice of the language. The login asks for it before the lobby's scripts are there.
LanguageSelectUI = Page.new("LanguageSelectUI", "UIs/Login/Languages")
LanguageSelectUI.isWindow = true

-- Called by the client.
function LanguageSelectUI.ShowFrame(screen) LanguageSelectUI:open() end

function LanguageSelectUI:built()
  self:texts { ["Body/Title"] = "LoginUI_18" }
  self:click("Shade", self.close)
end

function LanguageSelectUI:shown()
  local languages = {}
  for _, language in pairs(LanguageConfigCfgMgr.instance.ItemTableLuaTable) do table.insert(languages, language) end
  table.sort(languages, function(a, b) return a.Value < b.Value end)
  self:rows("Body/List", languages, function(row, language) LanguageItem.fill(self, row, language) end)
end
