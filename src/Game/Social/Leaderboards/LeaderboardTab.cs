namespace Kestrane.Ombrix;

/// <summary>One of the rankings. Its id is the board's name.</summary>
public sealed class LeaderboardTab : MenuTab
{
    [SceneData] internal Leaderboard _leaderboard = null!;

    public readonly SceneEvent onListEmpty = new(), onListNotEmpty = new();

    /// <summary>With Facebook, there would be friends.</summary>
    public readonly SceneEvent onFacebookNotLoggedIn = new();

    public event Action<Dictionary<string, object?>>? OnAvatarTapped;

    public override void Created()
    {
        base.Created();
        _leaderboard.onListEmpty.Add(onListEmpty.Raise);
        _leaderboard.onListNotEmpty.Add(onListNotEmpty.Raise);
        _leaderboard.OnAvatarTapped += tapped => OnAvatarTapped.Raise(tapped);
    }

    public Task Render(List<Dictionary<string, object?>> data, Dictionary<string, object?>? userData, bool canConnectFacebook)
    {
        if (canConnectFacebook)
            onFacebookNotLoggedIn.Raise();
        return _leaderboard.Render(data, userData, images: null);
    }
}
