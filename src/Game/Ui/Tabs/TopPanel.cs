namespace Kestrane.Ombrix;

/// <summary>What the player owns, over the board.</summary>
public sealed class TopPanel : MenuTabs
{
    /// <summary>The stars are a tab: they lead to whoever has more.</summary>
    public const string STARS_TAB_NAME = "stars";

    [SceneData] public Counter gems = null!, coins = null!, stars = null!;
    [SceneData] public Shields shields = null!;

    /// <summary>Shows the whole balance at once.</summary>
    public void Init(IReadOnlyDictionary<string, long> playerVirtualCurrency)
    {
        coins.SetValue(playerVirtualCurrency[Currencies.COINS], 0);
        gems.SetValue(playerVirtualCurrency[Currencies.GEMS], 0);
        stars.SetValue(playerVirtualCurrency[Currencies.STARS], 0);
        shields.SetValue(playerVirtualCurrency[Currencies.SHIELDS], 0);
    }
}
