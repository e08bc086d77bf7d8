using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class InboxItemContainer : TabItemContainer
{
    /// <summary>Says for how many days a card waits, which stand for {0}.</summary>
    [SceneData] internal Label tooltipText = null!;

    private string toolTipInitialMessage = "";

    /// <summary>The player wants to answer it.</summary>
    public event Action<Dictionary<string, object?>>? EntryTapped;

    public override void Created()
    {
        base.Created();
        toolTipInitialMessage = tooltipText.Text;
    }

    public void ShowLifeTime(int days)
    {
        tooltipText.Text = string.Format(CultureInfo.InvariantCulture, toolTipInitialMessage, days);
        tooltipText.SceneObject.SetActive(days > 0);
    }

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => EntryTapped.Raise(data);
}
