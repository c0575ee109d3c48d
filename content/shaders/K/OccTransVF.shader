# Shines through what hides it.
shader K/OccTransVF program=surface
  number _Behind 0.45
