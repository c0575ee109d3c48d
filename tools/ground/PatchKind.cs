namespace Tools;

enum PatchKind { Yard, Petals, Lotus, Blooms, Clover, Pool }
