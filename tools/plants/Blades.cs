namespace Tools;

enum Blades { Grass, Flowers, Reeds }
