-- Assets come to script functions, each once; the wrong kind comes as nothing.
local resources = LuaHelper.GetResManager()
local units, media = "BuildABs/Shader/Shader", "BuildABs/Other/Media"
is(resources:GetFullNameByHead(media), "buildabs.other.media.ab")
is(resources.ABDepReader ~= nil, true)

local function load(method, head, name)
    local answers = {}
    resources[method](resources, head, name, function(asset) answers[#answers + 1] = asset and asset.Name or "nothing" end)
    Test.Frames(5)
    is(#answers, 1)
    return answers[1]
end
is(load("LoadPrefab", units, "unit"), "unit(Clone)")
is(load("LoadPrefabAsync", units, "unit"), "unit(Clone)")
is(load("LoadMaterial", units, "cloth"), "cloth")
is(load("LoadAsset", media, "picture"), "picture")
is(load("LoadAssetAsync", media, "sound"), "sound")
is(load("LoadTexture", media, "picture"), "picture")
is(load("LoadTextureAsync", media, "picture"), "picture")
is(load("LoadAudioAsync", media, "sound"), "sound")
is(load("LoadTexture", media, "sound"), "nothing")

-- Bundles go when nobody uses them and they may go.
is(resources:IsABLoadComplete(media), true)
local owner = SceneObject("owner")
resources:RetainABRef(media, owner)
resources:DisableAutoUnload(true)
is(resources.IsDisableABAutoUnload, true)
resources:DisableAutoUnload(false)
resources:SetAutoUnloadAllObj(true)
resources:StartCheckUnusedBundle()
resources:UnloadUnusedBundle()
resources:UnloadAllUnuseAssetBundle()
is(resources:IsABLoadComplete(media), true)
resources:UnloadUnuseAssetBundle(media)
is(resources:IsABLoadComplete(media), false)
is(load("LoadAsset", media, "picture"), "picture")
resources:RemoveAssetBundle(media)
is(resources:IsABLoadComplete(media), false)
