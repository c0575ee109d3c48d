-- Finds the way back to the common server, without which the school runs on.
ReConnectCtrl = {}

local secondsBetween = 3

function ReConnectCtrl.StartConnectCommonServer()
  StartRoutine(function()
    WaitReal(secondsBetween)
    if Login.IsComplete() then Login.ConnectCommon() end
  end)
end
