namespace Kestrane.Platform;

/// <summary>The game's widget on the device's home screen. Sometimes it has a present for the player.</summary>
public interface IHomeWidget
{
    /// <summary>Raised with the present's token when the player has tapped the widget.</summary>
    event Action<string>? OnTapped;

    /// <summary>Sets the player whose presents the widget shows. May throw, as may the next method.</summary>
    void SetUser(string id);

    /// <summary>Removes the present, because the game has asked for it.</summary>
    void ClaimReward();
}
