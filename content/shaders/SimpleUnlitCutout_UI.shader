# the same in windows, which cut it off
shader SimpleUnlitCutout_UI program=surface
