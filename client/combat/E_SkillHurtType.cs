namespace Client;

public enum E_SkillHurtType : sbyte { None = 0, Physical = 1, Magic = 2, Auxiliary = 3 }
