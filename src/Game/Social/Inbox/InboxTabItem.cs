namespace Kestrane.Ombrix;

/// <summary>An inbox entry. Each type has its own view, of which one is visible.</summary>
public sealed class InboxTabItem : TabItemBase
{
    [SceneData] internal Dictionary<string, InboxEntry> tabItems = [];

    /// <summary>The view for types without one of their own. It is also in <see cref="tabItems"/>.</summary>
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
