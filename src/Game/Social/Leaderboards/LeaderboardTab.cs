namespace Kestrane.Ombrix;

/// <summary>A tab with one leaderboard. Its id is the leaderboard's name.</summary>
public sealed class LeaderboardTab : MenuTab
{
    [SceneData] internal Leaderboard _leaderboard = null!;

    public readonly SceneEvent onListEmpty = new(), onListNotEmpty = new();

    /// <summary>Raised when the player could connect Facebook to find friends.</summary>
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
