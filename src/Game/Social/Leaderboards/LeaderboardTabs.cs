namespace Kestrane.Ombrix;

/// <summary>The tabs of the leaderboards. One request loads all boards, and each tab shows its own when it is selected.</summary>
public sealed class LeaderboardTabs : MenuTabs
{
    [SceneData] internal List<Button> FacebookButtons = [];

    public readonly SceneEvent<string> OnLeaderboardChanged = new();
    public readonly SceneEvent OnLoadingLeaderboardStart = new(), OnLoadingLeaderboardFinished = new(), OnFacebookClicked = new();
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    private Task<Dictionary<string, object?>> dataTask = Task.FromResult<Dictionary<string, object?>>([]);
    private bool canConnectFacebook;
    private int taskCounter;

    public override void Created()
    {
        base.Created();
        foreach (Button button in FacebookButtons)
            button.OnClick.Add(OnFacebookClicked.Raise);
        foreach (LeaderboardTab tab in tabs.Cast<LeaderboardTab>())
            tab.OnAvatarTapped += OnAvatarTapped.Raise;
    }

    /// <summary>Starts with the board that was shown last.</summary>
    public void Render(Task<Dictionary<string, object?>> dataTask, bool canConnectFacebook)
    {
        (this.dataTask, this.canConnectFacebook) = (dataTask, canConnectFacebook);
        (GetCurrentTab() ?? tabs.Find(tab => tab.IsSelectedOnStart()) ?? tabs[0]).Select(dummyClick: false);
    }

    protected override void _OnTabSelected(MenuTab selectedTab)
    {
        base._OnTabSelected(selectedTab);
        OnLeaderboardChanged.Raise(selectedTab.id);
        RenderTab((LeaderboardTab)selectedTab).Forget("Showing a ranking");
    }

    private async Task RenderTab(LeaderboardTab tab)
    {
        OnLoadingLeaderboardStart.Raise();
        int task = ++taskCounter;
        var board = new Dictionary<string, object?>();
        try
        {
            board = (await dataTask).GetValueOrDefault(tab.id) as Dictionary<string, object?> ?? board;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Note($"The rankings can't be read: {failure.Message}");
        }

        // Only the latest request is shown.
        if (task != taskCounter)
            return;

        List<Dictionary<string, object?>> records =
            [.. (board.GetValueOrDefault("records") as IEnumerable<object?> ?? []).OfType<Dictionary<string, object?>>()];
        await tab.Render(records, board.GetValueOrDefault("user") as Dictionary<string, object?>, canConnectFacebook);
        OnLoadingLeaderboardFinished.Raise();
    }
}
