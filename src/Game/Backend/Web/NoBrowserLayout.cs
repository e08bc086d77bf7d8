namespace Kestrane.Ombrix;

/// <summary>Shows a page's address when the device has no browser, or it isn't sure that one has opened.</summary>
[Asset("noBrowserPopup")]
internal sealed class NoBrowserLayout : PopupLayout<PopUp>
{
    public const string ID = "noBrowserPopup";
    private const string COPY = "Copy";

    /// <summary>Leaves out the query that the game adds for the page, so that the address is short enough to type.</summary>
    public static string Describe(Uri address) =>
        $"If no browser has opened, look here:\n{address.GetLeftPart(UriPartial.Path)}";

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("In your browser");
        popup.bodyTextHolder = panel.Words();
        Button copy = panel.SmallButton(COPY, Look.Blue);
        copy.OnClick.Add(() =>
        {
            panel.Host.Input.Copy(popup.bodyTextHolder.textEl!.Text.Split('\n')[^1]);
            copy.Label!.Text = "Copied!";
        });
        popup.OnDeactivate += () => copy.Label!.Text = COPY;
        popup.actionButton = panel.MainButton("OK", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
