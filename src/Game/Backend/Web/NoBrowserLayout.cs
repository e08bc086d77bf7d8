namespace Kestrane.Ombrix;

/// <summary>A page can't be shown here, but elsewhere.</summary>
[Asset("noBrowserPopup")]
internal sealed class NoBrowserLayout : PopupLayout<PopUp>
{
    public const string ID = "noBrowserPopup";

    /// <summary>Without what the game adds for the page: nobody wants to copy that by hand.</summary>
    public static string Describe(Uri address) =>
        $"There is no browser here to show this page:\n{address.GetLeftPart(UriPartial.Path)}";

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("No browser");
        popup.bodyTextHolder = panel.Words();
        popup.actionButton = panel.MainButton("OK", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
