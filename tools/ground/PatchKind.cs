namespace Tools;

enum PatchKind { Yard, Petals, Lotus }
