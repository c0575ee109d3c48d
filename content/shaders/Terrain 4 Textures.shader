# what the game gives painted ground back
shader "Terrain 4 Textures" program=surface
