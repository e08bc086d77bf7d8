namespace Kestrane.Ombrix;

/// <summary>An entry of whichever type: it shows the view that knows it.</summary>
public sealed class InboxTabItem : TabItemBase
{
    /// <summary>By the entries' types.</summary>
    [SceneData] internal Dictionary<string, InboxEntry> tabItems = [];

    /// <summary>One of them, for all types that have none of their own.</summary>
    [SceneData] internal InboxEntry usualItem = null!;

    public override void Created()
    {
        base.Created();
        foreach (InboxEntry item in tabItems.Values)
        {
            item.OnButtonTapped += InvokeOnButtonTapped;
            item.OnAvatarTapped += InvokeOnAvatarTapped;
        }
    }

    protected override Task RenderAdditionalData(Dictionary<string, object?> data)
    {
        InboxEntry shown = tabItems.GetValueOrDefault($"{data["entry_type"]}", usualItem);
        foreach (InboxEntry item in tabItems.Values)
            item.SceneObject.SetActive(item == shown);
        shown.Render(data);
        return Task.CompletedTask;
    }
}
