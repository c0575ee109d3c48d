shader SimpleUnlitCutout_UI program=effect queue=2450
