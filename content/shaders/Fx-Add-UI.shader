shader Fx-Add-UI program=effect blending=add
