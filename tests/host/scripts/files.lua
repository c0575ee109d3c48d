-- Text files, plain and encrypted.
local folder = Test.Home .. "/texts"
is(Util.CheckDirectory(folder, false), false)
is(Util.CheckDirectory(folder, true), false)
is(Util.CheckDirectory(folder, true), true)

local file = folder .. "/note.txt"
Util.WriteContentToFile(file, "青云 {1}", true)
is(Util.ReadFileContent(file, true), "青云 {1}")
is(Util.ReadFileContent(file, false):find("青云"), nil)
Util.WriteContentToFile(file, "{ plain }", false)
is(Util.ReadFileContent(file, false), "{ plain }")
is(Util.ReadFileContent(file, true), "")
is(Util.md5file(file), Util.md5("{ plain }"))
fails(Util.md5file, folder .. "/missing")

-- A write that fails leaves the old text and says so.
Util.WriteContentToFile(folder .. "/note.txt/below", "lost", false)
is(Test.TakeLog():find("Util.WriteContentToFile-->error:", 1, true) ~= nil, true)
is(Util.ReadFileContent(file, false), "{ plain }")

Util.WriteContentToFile(folder .. "/a/b.txt", "b", false)
is(Util.GetAllFilePath(folder, "*.txt", false).Count, 1)
is(Util.GetAllFilePath(folder, "*.txt", true).Count, 2)
is(Util.GetAllFilePath(folder .. "/none", "*", true).Count, 0)
is(Util.CopyDirectory(folder .. "/", Test.Home .. "/copy/"), true)
is(Util.ReadFileContent(Test.Home .. "/copy/a/b.txt", false), "b")
is(Util.CopyDirectory(folder .. "/none/", Test.Home .. "/none/"), false)
Util.CopyFiles(folder .. "/a/", folder .. "/")
is(Util.IsExistFile(folder .. "/b.txt"), true)

Util.WriteContentToFile(file, "", true)
is(Util.IsExistFile(file), false)
Util.DeleteFile(file)
Util.DeleteFile(folder .. "/b.txt")
is(Util.IsExistFile(folder .. "/b.txt"), false)
fails(Util.DeleteDir, folder, false)
Util.DeleteDir(folder, true)
is(Util.CheckDirectory(folder, false), false)

-- Folders of the content on a desktop.
is(Util.DataPath, Util.AppContentPath())
is(Util.DataPath:match("/AssetBundles/$"), "/AssetBundles/")
is(Util.GetRelativePath():match("^file:///"), "file:///")
local packaged = Util.DataPath:gsub("AssetBundles/$", "")
is(Util.GetAssetBundlePath("UI.Tip.ab"), packaged .. "ui.tip.ab")
is(Util.GetAssetBundlePathByWWW("UI.Tip.ab"), "file://" .. packaged .. "UI.Tip.ab")

-- Nothing else of the machine is open to scripts, however they name it.
local outside = Test.MakeFileOutside()
local folder = outside:match("^(.*)/[^/]+$")
local round = Test.Home .. "/.." .. ("/.."):rep(20) .. outside
for _, path in ipairs { outside, round, "note.txt", "" } do
  is(Util.ReadFileContent(path, false), "")
  is(Util.IsExistFile(path), false)
  fails(Util.md5file, path)
  Util.WriteContentToFile(path, "lost", false)
  Util.DeleteFile(path)
end
is(Util.GetAllFilePath(folder, "*", true).Count, 0)
is(Util.GetAllFilePath(Test.Home, ("../"):rep(20) .. folder:sub(2) .. "/*", true).Count, 0)
is(Util.CheckDirectory(folder .. "/new", true), false)
is(Util.CopyDirectory(folder .. "/", Test.Home .. "/taken/"), false)
Util.CopyFiles(folder .. "/", Test.Home .. "/taken/")
is(Util.IsExistFile(Test.Home .. "/taken/note.txt"), false)
is(Util.CopyDirectory(Test.Home .. "/copy/", Test.Home), false)
Util.DeleteDir(folder, true)
Util.DeleteDir(Test.Home, true)
is(Test.TakeLog():find("A script may not reach \"" .. outside, 1, true) ~= nil, true)
is(Test.IsWholeOutside(), true)
