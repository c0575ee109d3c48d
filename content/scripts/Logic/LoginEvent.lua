-- What the channel's own login says. This game has accounts of its own, so it only keeps the answers.
LoginEvent = { hasChannel = false }

function LoginEvent.OnInitSdkResult(isReady) LoginEvent.hasChannel = isReady end
