namespace Tools;

enum TreeLeaves { Green, Blossom }
