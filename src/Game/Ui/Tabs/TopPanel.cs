namespace Kestrane.Ombrix;

/// <summary>The player's balances, above the board.</summary>
public sealed class TopPanel : MenuTabs
{
    /// <summary>The stars are a tab, which opens the leaderboards.</summary>
    public const string STARS_TAB_NAME = "stars";

    [SceneData] public Counter gems = null!, coins = null!, stars = null!;
    [SceneData] public Shields shields = null!;

    /// <summary>Shows all balances without an animation.</summary>
    public void Init(IReadOnlyDictionary<string, long> playerVirtualCurrency)
    {
        coins.SetValue(playerVirtualCurrency[Currencies.COINS], 0);
        gems.SetValue(playerVirtualCurrency[Currencies.GEMS], 0);
        stars.SetValue(playerVirtualCurrency[Currencies.STARS], 0);
        shields.SetValue(playerVirtualCurrency[Currencies.SHIELDS], 0);
    }
}
