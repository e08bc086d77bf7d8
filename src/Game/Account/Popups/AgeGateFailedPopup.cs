namespace Kestrane.Ombrix;

/// <summary>Tells the player that they are too young, and whom to ask if that is wrong.</summary>
public sealed class AgeGateFailedPopup : DynamicPopup
{
    /// <summary>The field of the support's form that takes the player's id.</summary>
    private const string PLAYER_FIELD = "tf_15294389771805";

    [SceneData] internal RedirectButton redirectSupportButton = null!;

    public void Init(string playerPlayfabId) =>
        redirectSupportButton.parameters = new Dictionary<string, string> { [PLAYER_FIELD] = playerPlayfabId };
}
