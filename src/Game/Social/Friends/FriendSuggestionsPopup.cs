namespace Kestrane.Ombrix;

/// <summary>A popup with two tabs: friends, and suggested friends.</summary>
public sealed class FriendSuggestionsPopup : PopUp
{
    [SceneData] internal MenuTabs tabs = null!;
    [SceneData] internal FriendSuggestionItemContainer friendSuggestionItemContainer = null!;
    [SceneData] internal FriendItemContainer friendsItemContainer = null!;

    /// <summary>The tab of the suggestions, and other buttons that lead there.</summary>
    [SceneData] internal List<Component> waysToSuggestions = [];

    /// <summary>Raised with the button's id and the entry.</summary>
    public readonly SceneEvent<string, Dictionary<string, object?>> OnSuggestionEntryTapped = new(), OnFriendEntryTapped = new();

    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>The number of suggestions that are visible at once.</summary>
    public int SuggestionTabItemCount => friendSuggestionItemContainer.TabItemCount;

    public float SecondsToSeeAnAnswer => friendSuggestionItemContainer.minimumDelayBetweenClickAndUpdate;

    /// <summary>The index of the tab that is selected when the popup opens.</summary>
    public int FirstTab { get; set; }

    public override void Created()
    {
        base.Created();
        friendSuggestionItemContainer.OnButtonEntryTapped.Add(OnSuggestionEntryTapped.Raise);
        friendsItemContainer.OnButtonEntryTapped.Add(OnFriendEntryTapped.Raise);
        friendSuggestionItemContainer.OnAvatarTapped += OnAvatarTapped.Raise;
        friendsItemContainer.OnAvatarTapped += OnAvatarTapped.Raise;
    }

    public IInviteHandler GetInviteHandler() => friendsItemContainer;

    /// <summary>Fills each list as soon as its entries are loaded. A list that can't be loaded stays empty.</summary>
    public async Task RenderRoutine(Task<List<Dictionary<string, object?>>> suggestions, Task<List<Dictionary<string, object?>>> friends)
    {
        friendsItemContainer.OnLoadingStart.Raise();
        friendSuggestionItemContainer.OnLoadingStart.Raise();
        await Clock.WaitWhile(() => !SceneObject.IsActiveInScene, UntilDestroyed);

        MenuTab first = tabs.tabs[FirstTab];
        if (!first.IsSelected())
            first.Select(dummyClick: false);
        await Clock.NextFrame(UntilDestroyed);
        await Task.WhenAll(Fill(friendsItemContainer, friends), Fill(friendSuggestionItemContainer, suggestions));
    }

    /// <summary>Shows an error in the row whose button was pressed.</summary>
    public void EntryErrorOccured(string error, bool isSuggestionEntry) =>
        ((TabItemContainer)(isSuggestionEntry ? friendSuggestionItemContainer : friendsItemContainer)).EntryErrorOccured(error);

    public void UpdateSuggestionsAfterClick(string userId, Dictionary<string, object?>? newSuggestion) =>
        friendSuggestionItemContainer.Replace(userId, newSuggestion);

    /// <summary>The answer has failed: shows the suggestion's buttons again.</summary>
    public void AskAgain(string userId) => friendSuggestionItemContainer.AskAgain(userId);

    private async Task Fill(TabItemContainer list, Task<List<Dictionary<string, object?>>> entries)
    {
        try
        {
            list.Render(await entries);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Note($"A list of players stays empty: {failure.Message}");
            list.Render([]);
        }
    }
}
