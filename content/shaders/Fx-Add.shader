# Light of effects; its twin is for panels.
shader Fx-Add program=effect blending=add
