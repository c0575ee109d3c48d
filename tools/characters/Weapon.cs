namespace Tools;

enum Weapon { None, Sword, Staff, Club }
