# Effects are stored with a hyphen for each slash, and have a twin for panels.
shader Fx/Add program=effect blending=add
