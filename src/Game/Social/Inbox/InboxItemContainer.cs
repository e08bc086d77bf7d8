/*
 * Passes taps on an entry's button on as EntryTapped, and writes the number of days into a label
 * that supplies its own format text.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class InboxItemContainer : TabItemContainer
{
    /// <summary>Tells for how many days a card stays in the inbox. {0} is the number.</summary>
    [SceneData] internal Label tooltipText = null!;

    private string toolTipInitialMessage = "";

    public event Action<Dictionary<string, object?>>? EntryTapped;

    public override void Created()
    {
        base.Created();
        // Must run before ShowLifeTime, which overwrites the label and with it the {0} that later
        // calls need.
        toolTipInitialMessage = tooltipText.Text;
    }

    public void ShowLifeTime(int days)
    {
        tooltipText.Text = string.Format(CultureInfo.InvariantCulture, toolTipInitialMessage, days);
        // With 0 days the label is hidden.
        tooltipText.SceneObject.SetActive(days > 0);
    }

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => EntryTapped.Raise(data);
}
