using Kestrane.Platform;

namespace Kestrane.Tolvik;

/// <summary>
/// What the game knows of the player who is signed in. The server owns the truth; features change this copy beside their own
/// calls, so that everything on the screen answers at once.
/// </summary>
public sealed partial class Player
{
    private readonly Client client;
    private readonly TitleData titleData;
    private readonly FacebookSignIn facebook;
    private readonly IProtectedStore protectedStore;
    private readonly GameHost host;

    public Player(
        Client client, TitleData titleData, FacebookSignIn facebook, IProtectedStore protectedStore, Picture? defaultAvatar,
        GameHost host)
    {
        this.client = client;
        this.titleData = titleData;
        this.facebook = facebook;
        this.protectedStore = protectedStore;
        this.host = host;
        DefaultAvatar = defaultAvatar;
        Avatar = defaultAvatar;
        OnMissionUpdate = UpdateMission;
        OnValidatedTutorialStatusChanged += isRunning => isInValidatedTutorial = isRunning;
    }
}
