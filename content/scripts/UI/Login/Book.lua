-- The picture book, which can be leafed through before one enters. Its scene takes the place of the login's.
ChuangJueJuQinCtrl, StatsManager = {}, {}

local login

local function load(scene) LuaHelper.GetSceneManager():LoadBuiltInScene(scene, false) end

function ChuangJueJuQinCtrl.Open(panel)
  login = panel
  LuaHelper.GetPanelManager():AddPackage('Book', function()
    if IsNull(login) then return end
    login.Visible = false
    load('m1000')
  end, true)
end

-- Somebody has turned on from the last page.
function ChuangJueJuQinCtrl.BookOver()
  load('Login')
  if not IsNull(login) then login.Visible = true end
  login = nil
end

-- Before its last page; tells whether it was open.
function ChuangJueJuQinCtrl.Close()
  if not login then return false end
  ChuangJueJuQinCtrl.BookOver()
  return true
end

-- Which page is being read; this game keeps no statistics of it.
function StatsManager.ShowBookPage(page) StatsManager.page = page end
