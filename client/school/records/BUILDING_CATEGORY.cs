namespace Client;

[LuaBound]
public enum BUILDING_CATEGORY { BC_FUNCTION_BUILDING = 1, BC_DECORATE_BUILDING = 2 }
