-- Music and effects, with switches and volumes that are saved.
local sounds = LuaHelper.GetSoundManager()
is(sounds:GetAudioClip("click"), nil)
local clip = sounds:LoadAudioClip("click", false)
is(clip.Name:match("click$"), "click")
is(sounds:GetAudioClip("click"), clip)

local music = Test.Sources()[0]
sounds:PlayBacksound("calm", true)
Test.Frames(10)
is(music.IsPlaying, true)
is(music.Clip.Name, "calm")
sounds:SetBacksoundVolume(0.25)
is(music.Volume, 0.25)
sounds:ChangeBackSoundVolume(0.5)
is(music.Volume, 0.5)
sounds:IsCanPlayBacksound(0)
is(music.IsPlaying, false)
sounds:IsCanPlayBacksound(1)
is(music.IsPlaying, true)
sounds.IsCanPlayBackSound = false
is(music.IsPlaying or sounds.IsCanPlayBackSound, false)
sounds.IsCanPlayBackSound = true
sounds:PlayBacksound(clip, false)
is(music.Clip, nil)

sounds:PlayAudioClip(clip)
is(Test.Sources()[1].IsPlaying, true)
sounds:ChangeSoundEffectVolume(0.5)
sounds.IsCanPlaySoundEffect = false
is(sounds.IsCanPlaySoundEffect, false)
local before = Test.PlayingCount()
sounds:PlaySoundAtPoint("click", false)
is(Test.PlayingCount(), before)
sounds.IsCanPlaySoundEffect = true
sounds:PlaySoundAtPoint("click", false)
is(Test.PlayingCount(), before + 1)
