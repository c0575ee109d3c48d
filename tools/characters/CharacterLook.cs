namespace Tools;

enum Hair { TopKnot, Long, White, None }

enum Headwear { None, BambooHat, ScholarHat, Horns, FoxEars }

enum Weapon { None, Sword, Staff, Club }

/// <summary>
/// What makes one character differ from another. The robe has no colour here: it is painted pale,
/// and each unit in the scene tints it, so one model serves disciples of every rank.
/// </summary>
sealed record CharacterLook(string Name, Hair Hair, Headwear Headwear, Weapon Weapon)
{
    public uint Skin { get; init; } = 0xFFD8C4;
    public uint HairColour { get; init; } = 0x33282E;
    public uint Eyes { get; init; } = 0x5A3A28;
    public uint Trim { get; init; } = 0xF4ECDC;
    public uint Sash { get; init; } = 0xB23B34;
    public bool Fierce { get; init; }
    public float Girth { get; init; } = 1;

    public static IReadOnlyList<CharacterLook> All { get; } =
    [
        new("novice", Hair.TopKnot, Headwear.None, Weapon.None),
        new("swordsman", Hair.TopKnot, Headwear.None, Weapon.Sword) { Trim = 0x3B4A6B, Sash = 0x3B4A6B, Eyes = 0x2F4A66 },
        new("swordswoman", Hair.Long, Headwear.None, Weapon.Sword) { HairColour = 0x3E2A2E, Eyes = 0x6A3A58, Sash = 0xD08A3A },
        new("farmer", Hair.TopKnot, Headwear.BambooHat, Weapon.Staff) { Skin = 0xF0C49C, Sash = 0x6A5238, Trim = 0x8A6E4C },
        new("elder", Hair.White, Headwear.ScholarHat, Weapon.Staff) { HairColour = 0xF2F0EC, Trim = 0xD9A441, Sash = 0x5C3A70 },
        new("ogre", Hair.None, Headwear.Horns, Weapon.Club)
        {
            Skin = 0xD9624A, HairColour = 0x4A2220, Eyes = 0xE8B020, Trim = 0x5A3A24, Sash = 0x3A2A20,
            Fierce = true, Girth = 1.3f,
        },
        new("fox", Hair.None, Headwear.FoxEars, Weapon.None)
        {
            Skin = 0xF2A45C, HairColour = 0xE8873C, Eyes = 0x2E8A62, Trim = 0xFFF4E4, Sash = 0x7A2E4A,
            Fierce = true,
        },
    ];
}
