namespace Tools;

enum Headwear { None, BambooHat, ScholarHat, Horns, FoxEars }
