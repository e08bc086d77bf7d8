namespace Kestrane.Platform;

/// <summary>The game's place on the device's home screen. Now and then it holds a present for the player.</summary>
public interface IHomeWidget
{
    /// <summary>The player has tapped it: the token stands for the present.</summary>
    event Action<string>? OnTapped;

    /// <summary>The player whose presents the widget shows. May throw, like the next method.</summary>
    void SetUser(string id);

    /// <summary>The present has been asked for, and is no longer to be shown.</summary>
    void ClaimReward();
}
