namespace Kestrane.Ombrix;

/// <summary>Leaderboards of friends, players nearby, and the whole world.</summary>
public sealed class LeaderboardPopUp : PopUp
{
    [SceneData] internal LeaderboardTabs leaderboard = null!;

    public SceneEvent OnFacebookClicked => leaderboard.OnFacebookClicked;
    public SceneEvent<string> OnLeaderboardChanged => leaderboard.OnLeaderboardChanged;
    public SceneEvent<Dictionary<string, object?>> OnAvatarTapped => leaderboard.OnAvatarTapped;

    /// <param name="dataTask">See <see cref="Tolvik.Client.GetLeaderboards"/>.</param>
    /// <param name="canConnectFacebook">Facebook is available, and not yet connected.</param>
    public void Render(Task<Dictionary<string, object?>> dataTask, bool canConnectFacebook) => leaderboard.Render(dataTask, canConnectFacebook);
}
