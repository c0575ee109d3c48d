shader SimpleUnlitCutout program=effect queue=2450
