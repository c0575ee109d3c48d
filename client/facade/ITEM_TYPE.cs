namespace Client;

/// <summary>What an item is, as far as the host asks.</summary>
public enum ITEM_TYPE { ITEM_WEAPON = 1, ITEM_PROTECT = 2, ITEM_TRUMP = 3 }
