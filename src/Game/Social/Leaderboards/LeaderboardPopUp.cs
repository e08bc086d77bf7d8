namespace Kestrane.Ombrix;

/// <summary>Where the player stands among friends, neighbours, and all.</summary>
public sealed class LeaderboardPopUp : PopUp
{
    [SceneData] internal LeaderboardTabs leaderboard = null!;

    public SceneEvent OnFacebookClicked => leaderboard.OnFacebookClicked;
    public SceneEvent<string> OnLeaderboardChanged => leaderboard.OnLeaderboardChanged;
    public SceneEvent<Dictionary<string, object?>> OnAvatarTapped => leaderboard.OnAvatarTapped;

    /// <param name="dataTask">See <see cref="Tolvik.Client.GetLeaderboards"/>.</param>
    /// <param name="canConnectFacebook">And isn't connected yet.</param>
    public void Render(Task<Dictionary<string, object?>> dataTask, bool canConnectFacebook) => leaderboard.Render(dataTask, canConnectFacebook);
}
