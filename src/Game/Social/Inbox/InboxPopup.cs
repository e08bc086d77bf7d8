namespace Kestrane.Ombrix;

/// <summary>The letters of others, each with a way to answer.</summary>
public sealed class InboxPopup : PopUp
{
    [SceneData] internal InboxItemContainer items = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnEntryTapped = new(), OnAvatarTapped = new();

    public override void Created()
    {
        base.Created();
        items.EntryTapped += OnEntryTapped.Raise;
        items.OnAvatarTapped += OnAvatarTapped.Raise;
    }

    /// <param name="getEntries">Asked when the list is seen: by then there may be others.</param>
    public async Task RenderRoutine(Func<List<Dictionary<string, object?>>> getEntries)
    {
        items.OnLoadingStart.Raise();
        while (!SceneObject.IsActiveInScene)
            await Clock.NextFrame(UntilDestroyed);
        await Clock.NextFrame(UntilDestroyed);
        items.Render(getEntries());
    }
}
