# Its textures have holes.
shader Model/Leaves program=surface queue=2450
