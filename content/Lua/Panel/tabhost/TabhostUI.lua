-- A row of tabs, of which one is selected.
TabhostUI = {}

-- "choose" gets the page and the number of the tab that was tapped.
function TabhostUI.show(page, target, names, chosen, choose)
  page:rows(target, names, function(row, name, i)
    page:label(row, "Name").Text = name
    page:label(row, "Name").Color = i == chosen and UiTheme.Text or UiTheme.QuietText
    page:find(row, "Mark"):SetActive(i == chosen)
    page:click(row, function() choose(page, i) end)
  end)
end
