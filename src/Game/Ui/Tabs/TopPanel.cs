namespace Kestrane.Ombrix;

/// <summary>What the player owns, over the board.</summary>
public sealed class TopPanel : MenuTabs
{
    [SceneData] public Counter gems = null!, coins = null!, stars = null!;
    [SceneData] public Shields shields = null!;

    /// <summary>The stars lead to whoever has more.</summary>
    [SceneData] internal Button starsButton = null!;

    /// <summary>Shows the whole balance at once.</summary>
    public void Init(IReadOnlyDictionary<string, long> playerVirtualCurrency)
    {
        coins.SetValue(playerVirtualCurrency["CN"], 0);
        gems.SetValue(playerVirtualCurrency["GM"], 0);
        stars.SetValue(playerVirtualCurrency["XP"], 0);
        shields.SetValue(playerVirtualCurrency["SH"], 0);
    }
}
