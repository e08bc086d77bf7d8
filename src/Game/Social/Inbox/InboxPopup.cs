namespace Kestrane.Ombrix;

/// <summary>The inbox: requests and gifts from other players, each with a button to answer.</summary>
public sealed class InboxPopup : PopUp
{
    [SceneData] internal InboxItemContainer items = null!;

    /// <summary>Shown while the inbox is empty.</summary>
    [SceneData] internal Button findFriends = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnEntryTapped = new(), OnAvatarTapped = new();

    public override void Created()
    {
        base.Created();
        items.EntryTapped += OnEntryTapped.Raise;
        items.OnAvatarTapped += OnAvatarTapped.Raise;
    }

    /// <param name="getEntries">Called when the popup is visible, as entries may have arrived by then.</param>
    /// <param name="lifeTimeDays">How many days a card stays in the inbox; 0 while the player can't trade cards.</param>
    public async Task RenderRoutine(Func<List<Dictionary<string, object?>>> getEntries, int lifeTimeDays = 0)
    {
        items.OnLoadingStart.Raise();
        await Clock.WaitWhile(() => !SceneObject.IsActiveInScene, UntilDestroyed);
        await Clock.NextFrame(UntilDestroyed);
        items.ShowLifeTime(lifeTimeDays);
        items.Render(getEntries());
    }
}
