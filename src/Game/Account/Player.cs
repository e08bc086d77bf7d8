namespace Kestrane.Tolvik;

/// <summary>
/// What the game knows of the player who is signed in. The server owns the truth; features change this copy beside their own
/// calls, so that everything on the screen answers at once.
/// </summary>
public sealed partial class Player
{
    private readonly GameHost host;

    public Player(GameHost host)
    {
        this.host = host;
        OnMissionUpdate = UpdateMission;
        OnValidatedTutorialStatusChanged += isRunning => isInValidatedTutorial = isRunning;
    }

    /// <summary>"PlayFabId", "PlayFabSessionTicket" and "Created", from the login.</summary>
    public Dictionary<string, string> userAccountInfo { get; } = [];

    public string DisplayName { get; private set; } = "";

    /// <summary>The player's own id, empty before the login.</summary>
    public string Id => userAccountInfo.GetValueOrDefault("PlayFabId", "");
}
