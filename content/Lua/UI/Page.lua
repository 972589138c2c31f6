-- What all pages have in common; the README shows one. A page is a global table of functions and a template, whose QuorPanel bears the
-- table's name. The program calls Awake, OnShow and so on; pages define "built", "shown", "closed" and "translated" instead.
Page = {}
Page.__index = Page

-- The stack of open pages. Only the top one shows; the others come back as those above them close.
local open = {}

local function leave(page)
  for i = #open, 1, -1 do
    if open[i] == page then table.remove(open, i) end
  end
end

local function cover(page)
  if not page or page.isCovered then return end
  page.isCovered = true
  page.panel:ClosePanel()
end

local function uncover(page)
  if not page or not page.isCovered then return end
  page.isCovered = false
  page.panel:OpenPanel()
  page.panel:CallMethod("OnShow")
end

function Page.new(name, template)
  local page = setmetatable({ name = name, template = template }, Page)

  function page.Awake(object)
    -- A second instance may be preloaded while this one is in use.
    if page.object == object or IsAlive(page.object) and page.object.Parent then return end
    page:forget()
    page.object, page.panel = object, object:Get(QuorBehaviour)
    page:built()
    page.isBuilt = true
  end

  local function write()
    for path, key in pairs(page.keys) do page:label(path).Text = type(key) == "function" and key() or text(key) end
  end

  -- A hidden page has missed a change of language.
  function page.OnShow(argument)
    write()
    page:shown(argument)
  end

  function page.OnDisable(object)
    if object ~= page.object or not page.isOpen or page.isCovered then return end
    page.isOpen = false
    leave(page)
    page:closed()
    -- When the whole scene is destroyed, the page below is not shown again.
    if not object.ActiveSelf then uncover(open[#open]) end
  end

  -- Called when the page is closed because one of its callbacks failed.
  function page.OnFail()
    if page.isBuilt and page ~= PromptBox then Page.apologize() end
  end

  function page.OnDestroy(object)
    if object == page.object then page:forget() end
  end

  function page.OnLocalize()
    write()
    if page:isSeen() then page:translated() end
  end

  -- Its lists were made for the window's old shape. Anchors have settled once the new one has lasted a frame.
  function page.Update()
    local shape, before = Screen.Aspect, page.shape
    page.shape = shape
    if not page.filledFor or page.filledFor == shape or before ~= shape then return end
    page.filledFor = shape
    page:translated()
  end

  page.keys, page.heard = {}, {}
  return page
end

-- Tells the player that something failed; the details are in the log.
function Page.apologize() PromptBox.ShowMessage(text "Page_Failed") end

function Page:built() end
function Page:shown() end
function Page:closed() end
function Page:translated() end

-- False for a page that opens by itself.
Page.opensWith = "ui_open"

-- Open, and not below another page.
function Page:isSeen() return self.isOpen and not self.isCovered end

-- The page's objects are gone or about to be replaced.
function Page:forget()
  for _, message in ipairs(self.heard) do MsgM.off(message.name, message.f) end
  self.object, self.panel, self.isBuilt, self.isOpen, self.keys, self.heard = nil, nil, false, false, {}, {}
  leave(self)
end

-- Opens it in place of the present one, which comes back when it closes; loose pages leave the others alone.
-- The argument goes to "shown", which is also called, without one, when the page comes back.
function Page:open(argument)
  local panels = LuaHelper.GetPanelManager()
  if not IsAlive(self.object) or not self.object.Parent then
    panels:LoadPanel(self.template, nil, self.Awake, nil)
    if not self.isBuilt then
      if not self.object then EngineLog.Error(self.name .. ": there is no template " .. self.template) end
      -- Otherwise its own script has failed, and the log says where. The next time it gets a new object.
      SceneObject.Destroy(self.object)
      self:forget()
      if self ~= PromptBox then Page.apologize() end
      return
    end
    panels:RemovePanel(self.name)
    panels:AddPanel(self.name, self.panel)
  end
  if not self.isLoose then
    if self.opensWith and not self:isSeen() then playSound(self.opensWith) end
    leave(self)
    if not self.isWindow then cover(open[#open]) end
    open[#open + 1] = self
  end
  self.isOpen, self.isCovered = true, false
  panels:ShowExistPanel(self.name)
  if not self.isLoose then
    self.object:Get(Panel).Alpha = 0
    TweenAlpha.Start(self.object, 1, 0.12)
  end
  self.panel:CallMethod("OnShow", argument)
end

function Page:close()
  if not self.isOpen then return end
  if not self.isLoose then playSound "ui_close" end
  self.panel:ClosePanel()
end

-- What the back button does while this page is on top.
function Page:goBack() self:close() end

function Page.back()
  local top = open[#open]
  if not top then return end
  Input.Use(Key.Escape) -- or the screen below would react, too
  top:goBack()
end

-- Calls a function every frame with the progress from 0 to 1, last with 1. It ends early if the page closes, or with the next animation.
function Page:animate(seconds, show)
  local start, object = Clock.RealTime, self.object
  if self.animation then Routine.stop(self.animation) end
  self.animation = Routine.start(function()
    while self.isOpen and self.object == object do
      local share = math.min((Clock.RealTime - start) / seconds, 1)
      show(share)
      if share == 1 then return end
      Routine.frames(1)
    end
  end)
end

-- Widgets are named by their path below the page, or below an object of it: self:label("Card/Title"), self:label(row, "Title").

-- "level" is the stack level that an error names: the page's line, not this file's.
local function find(page, from, path, level)
  if type(from) == "string" then from, path = page.object, from end
  if not path then return from end
  return from:Find(path) or error(from.Path .. " has no '" .. path .. "'", level + 1)
end

function Page:find(from, path) return (find(self, from, path, 2)) end

local function finder(class)
  return function(self, from, path)
    local object = find(self, from, path, 2)
    return object:Get(class) or error(object.Path .. " is no " .. tostring(class), 2)
  end
end

Page.label, Page.sprite, Page.bar = finder(Label), finder(Sprite), finder(ProgressBar)

-- Gives a button the accent style if it is the one to press next, else the quiet style.
function Page:accent(button, isNext)
  self:sprite(button).SpriteName = isNext and "Button" or "ButtonQuiet"
  self:label(self:find(button), "Label").Color = isNext and UiTheme.DarkText or UiTheme.Text
end

-- Texts that change with the language: path to key, or to a function that gives the text.
function Page:texts(keys)
  for path, key in pairs(keys) do self.keys[path] = key end
end

-- The function gets the page, and then the object.
function Page:click(target, f)
  self.panel:AddClick(self:find(target), function(object)
    if not attempt(f, self, object) then Page.apologize() end
  end)
end

-- Subscribes to a message for as long as the page exists.
function Page:on(name, f)
  local message = { name = name, f = function(...) f(self, ...) end }
  table.insert(self.heard, message)
  MsgM.on(name, message.f)
end

-- One child for each item of a list, all cloned from the first child. Spare children are hidden and reused.
function Page:rows(target, items, fill)
  local list = self:find(target)
  for i = 1, math.max(#items, list.ChildCount) do
    local row = i <= list.ChildCount and list.Children[i - 1] or list.Children[0]:Clone(list)
    row:SetActive(items[i] ~= nil)
    if items[i] then fill(row, items[i], i) end
  end
  local grid = list:Get(Grid) or list:Get(Table)
  if grid then grid:Reposition() end
end

-- Fits as many of a list's cells into a line as the screen has room for, or as "perLine" says, and returns each cell's width.
-- "translated" has to do it again: it is also called when the window has changed its shape.
function Page:fillLines(target, cells, leastWidth, perLine)
  self.filledFor = Screen.Aspect
  local gap = 8
  local list, rows = self:find(target):Get(UiRect), self:find(cells)
  list:UpdateAnchors()
  local view, grid = list.LocalRect, rows:Get(Grid)
  grid.PerLine = perLine or math.max(1, math.floor((view.Width + gap) / (leastWidth + gap)))
  grid.CellWidth = math.floor((view.Width + gap) / grid.PerLine)
  local width = grid.CellWidth - gap
  rows.LocalPosition = Vector3(view.X + width / 2, rows.LocalPosition.Y, 0)
  return width
end

-- Shows a model in the middle of a widget, as large as fits, and gives it with its size. "rotation" turns it towards the player.
function Page:model(target, template, rotation)
  local stage = self:find(target)
  for _, old in each(stage.Children) do SceneObject.Destroy(old) end
  local model, extent
  LuaHelper.GetPanelManager():CreateModel(template, stage, function(made)
    model = made
    model:SetLayer(stage.Layer)
    model:SetActive(true)
    model.LocalPosition, model.LocalEuler = Vector3(0, 0, 0), rotation or Vector3(0, 180, 0)
    local low, high
    for _, renderer in each(model:GetAllInChildren(Renderer)) do
      local box = renderer.WorldBounds
      low = low and Vector3.Min(low, box.Min) or box.Min
      high = high and Vector3.Max(high, box.Max) or box.Max
    end
    if not low then return end
    local size, room = high - low, stage:Get(Widget).Size
    local unit = stage.Scale.X
    local scale = math.min(room.X * unit / size.X, room.Y * unit / size.Y)
    model.LocalScale = model.LocalScale * scale
    model.Position = stage.Position - ((low + high) / 2 - stage.Position) * scale
    extent = size * scale
  end, true)
  return model, extent
end
