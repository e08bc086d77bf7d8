using Kestrane.Platform;

namespace Kestrane.Tolvik;

/// <summary>
/// The game's copy of the player's data. The server's data is authoritative; features update this copy together with their calls, so that the screen
/// responds at once.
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
