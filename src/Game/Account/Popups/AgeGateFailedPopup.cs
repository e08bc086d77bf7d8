namespace Kestrane.Ombrix;

/// <summary>Tells the player that they are too young, and how to reach support if that is wrong.</summary>
public sealed class AgeGateFailedPopup : DynamicPopup
{
    /// <summary>The id of the field for the player's id in the support form.</summary>
    private const string PLAYER_FIELD = "tf_15294389771805";

    [SceneData] internal RedirectButton redirectSupportButton = null!;

    public void Init(string playerPlayfabId) =>
        redirectSupportButton.parameters = new Dictionary<string, string> { [PLAYER_FIELD] = playerPlayfabId };
}
