namespace Kestrane.Ombrix;

/// <summary>Tells the player that they are too young, and how to reach support if that is wrong.</summary>
public sealed class AgeGateFailedPopup : DynamicPopup
{
    [SceneData] internal RedirectButton redirectSupportButton = null!;

    public void Init(string playerPlayfabId) =>
        redirectSupportButton.parameters = new Dictionary<string, string> { [NoBrowserLayout.PLAYER_FIELD] = playerPlayfabId };
}
