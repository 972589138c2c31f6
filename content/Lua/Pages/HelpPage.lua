-- Short answers for newcomers: a column for each kind of question. The lobby's assistant opens it.
HelpPage = Page.new("HelpPage", "UIs/Lobby/Help")

local edge = 24

function HelpPage:built() TopbarUI.build(self, "Lobby_Help") end

function HelpPage:shown()
  local kinds = {}
  for _, entry in ipairs(sorted(GameHelperCfgMgr.instance.ItemTableLuaTable, function(a, b) return a.Id < b.Id end)) do
    local last = kinds[#kinds]
    if not last or last[1].HelperType ~= entry.HelperType then
      last = {}
      kinds[#kinds + 1] = last
    end
    last[#last + 1] = entry
  end
  local width = self:fillLines("List", "List/Kinds", 0, #kinds)
  self:rows("List/Kinds", kinds, function(column, entries)
    column:Get(Widget).Width = width
    self:label(column, "Name").Text = entries[1].HelperName
    self:rows(column:Find("Entries"), entries, function(row, entry)
      row:Get(Widget).Width = width - 2 * edge
      self:sprite(row, "Icon").SpriteName = "Help_" .. entry.CaseIcon
      self:label(row, "Name").Text = entry.CaseName
      KeyText.Set(self:label(row, "Text"), entry.CaseWord)
    end)
  end)
end

function HelpPage:translated() self:shown() end
