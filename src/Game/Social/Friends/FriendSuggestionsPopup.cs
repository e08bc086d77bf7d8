namespace Kestrane.Ombrix;

/// <summary>Two lists behind two tabs: friends, and players who could become some.</summary>
public sealed class FriendSuggestionsPopup : PopUp
{
    [SceneData] internal MenuTabs tabs = null!;
    [SceneData] internal FriendSuggestionItemContainer friendSuggestionItemContainer = null!;
    [SceneData] internal FriendItemContainer friendsItemContainer = null!;

    /// <summary>With the button's id and the entry.</summary>
    public readonly SceneEvent<string, Dictionary<string, object?>> OnSuggestionEntryTapped = new(), OnFriendEntryTapped = new();

    /// <summary>In either list.</summary>
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>So many suggestions are seen at once.</summary>
    public int SuggestionTabItemCount => friendSuggestionItemContainer.TabItemCount;

    /// <summary>How long what became of a press should be seen.</summary>
    public float SecondsToSeeAnAnswer => friendSuggestionItemContainer.minimumDelayBetweenClickAndUpdate;

    /// <summary>The number of the list that is seen when it opens.</summary>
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

    /// <summary>Fills each list when its entries are there. One that can't be had is empty.</summary>
    public async Task RenderRoutine(Task<List<Dictionary<string, object?>>> suggestions, Task<List<Dictionary<string, object?>>> friends)
    {
        friendsItemContainer.OnLoadingStart.Raise();
        friendSuggestionItemContainer.OnLoadingStart.Raise();
        while (!SceneObject.IsActiveInScene)
            await Clock.NextFrame(UntilDestroyed);

        MenuTab first = tabs.tabs[FirstTab];
        if (!first.IsSelected())
            first.Select(dummyClick: false);
        await Clock.NextFrame(UntilDestroyed);
        await Task.WhenAll(Fill(friendsItemContainer, friends), Fill(friendSuggestionItemContainer, suggestions));
    }

    /// <summary>What was asked for with an entry's button went wrong.</summary>
    public void EntryErrorOccured(string error, bool isSuggestionEntry) =>
        ((TabItemContainer)(isSuggestionEntry ? friendSuggestionItemContainer : friendsItemContainer)).EntryErrorOccured(error);

    public void UpdateSuggestionsAfterClick(string userId, Dictionary<string, object?>? newSuggestion) =>
        friendSuggestionItemContainer.Replace(userId, newSuggestion);

    /// <summary>The press on the suggestion has come to nothing: its buttons are back.</summary>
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
