namespace Tests.Lua;

public class LuaManagerTests : CodeTest
{
    [Fact]
    public void Scripts_are_found_in_their_bundles()
    {
        PackCode("lua.logic", ("Game", "return 'game'"));
        PackCode("lua.bag", ("BagPanel", "return 'bag ' .. require 'UI.Bag.Cells'"), ("Cells", "return 'cells'"));
        PackCode("lua.item", ("Cell", "return 'cell'"));
        PackCode("lua.ui", ("Root", "return 'root'"));
        PackCode("lua.itemtable", ("ItemTable", "return { [7] = 'tea' }"));
        StartScripts("function Main() Started = (Started or 0) + 1 end", "lua.logic");

        Assert.Equal(1.0, Run("return Started"));
        Assert.Equal("game", Run("return require 'Logic.Game'"));
        Assert.Equal("bag cells", Run("return require 'UI.Bag.BagPanel'"));
        Assert.Equal("cell", Run("return require 'UI.Bag.Item.Cell'"));
        Assert.Equal("root", Run("return require 'UI.Root'"));
        Assert.Equal("tea", Run("return require('Tables.ItemTable')[7]"));
        Lua.DoFile("Logic/Game");
        Lua.DoFile("Logic/Game.lua");
        Assert.Empty(Errors);

        string missing = Assert.Throws<LuaException>(() => Lua.DoFile("Logic/Nope")).Message;
        Assert.StartsWith("cannot open Logic/Nope: No such file or directory\n\tno file '", missing);
        Assert.EndsWith("no file 'Nope.lua.bytes' in the bundle 'lua.logic'", missing);
    }

    [Fact]
    public void A_bundle_that_cannot_be_opened_is_reported_and_not_tried_again()
    {
        StartScripts("function Main() end");
        for (int i = 0; i < 2; i++)
            Assert.Contains("module 'UI.Shop.Shop' not found", Assert.Throws<LuaException>(() => Run("require 'UI.Shop.Shop'")).Message);
        Assert.Equal(2, Errors.Count);
        Assert.Contains("LuLoader.AdddBundle-->lua.shop  error:", Errors[0]);
        Assert.Contains("LuLoader.AdddBundle-->IsEzist:False", Errors[1]);
    }

    [Fact]
    public void The_host_calls_functions_by_name()
    {
        Assert.Null(Util.CallMethod("Game.Two", 1));
        StartScripts("Game = { Two = function(...) return select('#', ...), nil end, Nothing = function() end, Fail = function() error('no') end }");
        Assert.Equal([1.0, null], Util.CallMethod("Game.Two", [null])!);
        Assert.Equal([6.0, null], Util.CallMethod("Game.Two", 1, "b", null, 4.5f, true, null)!);
        Assert.Null(Util.CallMethod("Game.Nothing", 1));
        Assert.Null(Util.CallMethod("Game.Absent", 1));
        Assert.Contains("no", Assert.Throws<LuaException>(() => Util.CallMethod("Game.Fail", 1)).Message);
        Assert.Equal("Main", Run("return tostring(LuaHelper.GetType('LuaManager')) == 'Client.LuaManager' and LuaHelper.GetType('Nope') == nil and 'Main'"));
    }

    [Fact]
    public void Frames_reach_the_scripts_until_the_state_is_closed()
    {
        StartScripts("""
            Frames, Late, Waited = 0, 0, 0
            function Main()
              UpdateBeat:Add(function(delta, real) Frames = Frames + 1 end)
              LateUpdateBeat:Add(function() Late = Late + 1 end)
              StartRoutine(function() while true do NextFrame() Waited = Waited + 1 end end)
            end
            """);
        App.RunFrames(3);
        Assert.Equal("3 3 3", Run("return Frames .. ' ' .. Late .. ' ' .. Waited"));
        Lua.Close();
        App.RunFrames(3);
        Assert.Null(Util.CallMethod("Main", 1));
        Assert.True(Lua.isInitEnv);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_behaviour_tells_its_life_to_the_function_of_its_name()
    {
        StartScripts("Log = '' Shop = {} function Shop.Open(event, thing) Log = Log .. event .. (thing and '(' .. thing.Name .. ') ' or ' ') end");
        Run("Thing = SceneObject('Shop.Open') Thing:Add(typeof(LuaBehaviour)) return 0");
        App.RunFrames(1);
        Run("Thing:SetActive(false) Thing:DestroyNow() return 0");
        Assert.Equal("Awake(Shop.Open) OnEnable Start AddListener OnDisable RemoveListener ", Run("return Log"));
        Assert.Empty(Errors);
    }
}
