namespace Client;

public enum E_SkillType : sbyte { None = 0, Initiative = 1, Passive = 2 }
