namespace Kestrane.Ombrix;

public static class MenuTabConstants
{
    public const string STORE_TAB_NAME = "store";
    public const string COLLECTION_TAB_NAME = "collection";
    public const string GAME_TAB_NAME = "game";
    public const string ISLAND_TAB_NAME = "island";
    public const string CHARACTERS_TAB_NAME = "characters";

    internal const string CHASE_TIMER = "mid_chase_timer", BOOM_TIMER = "island_boom", RUSH_TIMER = "island_rush", ANIMAL_TIMER = "animal_challenge";
}
