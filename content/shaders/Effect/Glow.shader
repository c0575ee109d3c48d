shader Effect/Glow program=effect blending=add
