shader Model/Diffuse program=surface
