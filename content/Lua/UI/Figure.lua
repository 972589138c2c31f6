-- Heroes as they stand in the lobby, in an outfit and with the gun that belongs to it.
Figure = {}

local isIdle, showsOff, trigger = 1, 2, "playerEffect"
local onStand, outfit

local function shape(id) return PrefabShapeCfgMgr.instance:GetConfig(id).PrefabName end

-- Gives the hero's object, below the given one; a scene without such a place shows no hero.
function Figure.show(skinId, place)
  if not place then return end
  local skin = SkinCfgMgr.instance:GetConfig(skinId)
  local panels, figure, weapon = LuaHelper.GetPanelManager()
  panels:CreateModel("UIs/Players/" .. shape(skin.ShapeId) .. "_D", place, function(object) figure = object end, true)
  if not figure then return end
  figure:SetActive(true)
  local look = GunEffectCfgMgr.instance:GetConfig(skin.GunEffectId)
  local isPair = HeroCfgMgr.instance:GetConfig(skin.HeroId).DoubleGun > 0
  for _, hand in ipairs(isPair and { "rightHandHook", "leftHandHook" } or { "rightHandHook" }) do
    panels:CreateModel("UIs/Weapons/" .. shape(look.PrefabId) .. "_D", figure:FindDeep(hand), function(gun)
      gun:SetActive(true)
      gun.LocalPosition, gun.LocalEuler = Vector3(0, 0, 0), Vector3(-90, 0, 0)
      weapon = weapon or gun
    end, true)
  end
  local effects = figure:Get(EffectsStatusCtr)
  effects:Init(skin.HeroId, skinId, weapon)
  effects:Play(isIdle, trigger)
  return figure
end

-- Moves the camera to where a page wants to see the hero from.
function Figure.lookFrom(page)
  local viewpoints = Scene.Find("Viewpoints")
  if viewpoints then viewpoints:Get(CameraTransformCtr):Move(page.name, true) end
end

-- Plays the hero's show-off animation.
function Figure.act()
  if IsAlive(onStand) then onStand:Get(EffectsStatusCtr):Play(showsOff, trigger) end
end

-- Puts a hero on the lobby's stand. A hero who replaces another plays an intro.
function Figure.stand(skinId)
  local before = IsAlive(onStand) and onStand
  if before and outfit == skinId then return before end
  onStand, outfit = Figure.show(skinId, Scene.Find("Hero Stand")), skinId
  if before then
    SceneObject.DestroyNow(before)   -- at the end of the frame, one picture would show both
    Figure.act()
  end
  return onStand
end
