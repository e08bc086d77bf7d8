namespace Kestrane.Ombrix;

/// <summary>The letters of others, each with a way to answer.</summary>
public sealed class InboxPopup : PopUp
{
    [SceneData] internal InboxItemContainer items = null!;

    /// <summary>Where no letters are.</summary>
    [SceneData] internal Button findFriends = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnEntryTapped = new(), OnAvatarTapped = new();

    public override void Created()
    {
        base.Created();
        items.EntryTapped += OnEntryTapped.Raise;
        items.OnAvatarTapped += OnAvatarTapped.Raise;
    }

    /// <param name="getEntries">Asked when the list is seen: by then there may be others.</param>
    /// <param name="lifeTimeDays">So long a card waits here. 0 where none are sent yet.</param>
    public async Task RenderRoutine(Func<List<Dictionary<string, object?>>> getEntries, int lifeTimeDays = 0)
    {
        items.OnLoadingStart.Raise();
        while (!SceneObject.IsActiveInScene)
            await Clock.NextFrame(UntilDestroyed);
        await Clock.NextFrame(UntilDestroyed);
        items.ShowLifeTime(lifeTimeDays);
        items.Render(getEntries());
    }
}
