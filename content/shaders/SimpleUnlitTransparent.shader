# what the game gives models back when they were grey: they stand in the sun like all others
shader SimpleUnlitTransparent program=surface
