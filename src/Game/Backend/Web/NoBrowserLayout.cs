namespace Kestrane.Ombrix;

/// <summary>Shows a page's address when the device has no browser, or it isn't sure that one has opened.</summary>
[Asset("noBrowserPopup")]
internal sealed class NoBrowserLayout : PopupLayout<PopUp>
{
    public const string ID = "noBrowserPopup";

    /// <summary>The field of the query with the player's number, which the server's pages show.</summary>
    public const string PLAYER_FIELD = "tf_15294389771805";
    private const string COPY = "Copy";

    /// <summary>Leaves out what else the game adds for the page, so that the address is short enough to type.</summary>
    public static string Describe(Uri address)
    {
        string[] fields = address.Query.TrimStart('?').Split('&');
        string? player = fields.FirstOrDefault(field => field.StartsWith($"{PLAYER_FIELD}=", StringComparison.Ordinal));
        return $"If no browser has opened, look here:\n{address.GetLeftPart(UriPartial.Path)}{(player == null ? "" : $"?{player}")}";
    }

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
