# Turns whoever wears it to stone.
shader Effect/ShiHua01 program=surface
  texture _ShiHua_Tex
  number _Stone 1
