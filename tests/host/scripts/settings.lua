-- Saved settings: one prefix for all keys, nothing for a missing one.
is(Util.GetKey("UserAccount"), "vrek__UserAccount")
Util.SetInt("age", 5)
Util.SetFloat("volume", 0.5)
Util.SetString("name", "青云")
is(Util.GetInt("age"), 5)
is(Util.GetFloat("volume"), 0.5)
is(Util.GetString("name"), "青云")
is(Test.Stored("vrek__name"), "青云")
is(Util.HasKey("name"), true)
Util.RemoveData("name")
is(Util.HasKey("name"), false)
is(Util.GetInt("never") + Util.GetFloat("never"), 0)
is(Util.GetString("never"), "")

-- Secrets never stand in the file as they are.
Util.SetString("UserPassword", "swordfish")
is(Test.SettingsFile():find("swordfish"), nil)
is(Util.GetString("UserPassword"), "swordfish")
