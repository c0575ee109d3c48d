namespace Practice;

/// <summary>The numbers of the main character that the client merges from the server's updates, in their order.</summary>
enum CharacterField { Id, SchoolLevel, PartyEnd, Silver, Linggu, VipType, BoundaryLevel, Face, Count }
