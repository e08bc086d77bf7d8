namespace Kestrane.Ombrix;

/// <summary>An entry of whichever type: it shows the view that knows it.</summary>
public sealed class InboxTabItem : TabItemBase
{
    /// <summary>By the entries' types.</summary>
    [SceneData] internal Dictionary<string, InboxEntry> tabItems = [];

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
        foreach ((string type, InboxEntry item) in tabItems)
        {
            bool isShown = Equals(data["entry_type"], type);
            item.SceneObject.SetActive(isShown);
            if (isShown)
                item.Render(data);
        }

        return Task.CompletedTask;
    }
}
