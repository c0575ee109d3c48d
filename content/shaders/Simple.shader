shader Simple program=surface
