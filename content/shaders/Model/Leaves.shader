# Its textures have holes. Leaves give it some wind.
shader Model/Leaves program=surface queue=2450
  number _Wind 0
  number _OneSided 0
