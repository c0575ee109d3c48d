-- The way into a fight and out of it
Util.DisableABAutoUnload(true)
is(Util.IsDisableABAutoUnload(), true)
Util.DisableABAutoUnload(false)

-- each row is told of, also one whose model cannot be had
local loaded = 0
CombatManager = { OnLoadCoatardInMemoryCom = function() loaded = loaded + 1 end }
Util.LoadAllCoatardModelInMemory(nil)
Util.LoadAllCoatardModelInMemory { { szModelName = "nobody", szActionAsset = "nothing", rideResName = "nowhere" } }
is(Util.IsDisableABAutoUnload(), true)
Util.DisableABAutoUnload(false)

Util.ManualInitPreSpawnData()
Util.PauseAllUnitCombat(false)
Util.NotifyStartEnterCombat(0, true)
