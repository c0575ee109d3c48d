-- The game's scripts start here. After Main, the host runs Logic/Game, Net/Network and Logic/DataTableManager one by one,
-- and then calls Game.OnInitOK.
Events = require 'events'

function Main()
  require 'Common.Panels'
  require 'Common.ServerTime'
  require 'Module.Outing'
  require 'Logic.MainCharData'
  require 'Logic.LoginEvent'
  require 'Logic.Login'
  require 'Net.ReConnectCtrl'
  require 'Module.BuildingManager'
  require 'UI.Loading.CutSceneCtrl'
  require 'UI.BuildingMain.TeamCtrl'
end
