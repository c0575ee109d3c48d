shader RoleGray program=surface
  number _Grey 1
