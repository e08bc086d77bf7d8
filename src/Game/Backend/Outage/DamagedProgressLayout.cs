using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Says which copy of the player's islands can be restored, and offers to do so.</summary>
[Asset("damagedProgressPopup")]
internal sealed class DamagedProgressLayout : PopupLayout<PopUp>
{
    public const string ID = "damagedProgressPopup";

    private const string
        COPY = "The file with your islands is damaged. There is a good copy from {0}. What you did after that is missing from it.",
        NO_COPY = "The file with your islands is damaged, and there is no copy of it. You can only start over. The damaged file is kept.";

    protected override bool HasCloseButton => false;

    public static string Describe(DamagedProgressException damage, TimeProvider time) => damage.LastCopy is { } copy
        ? string.Format(
            CultureInfo.InvariantCulture, COPY,
            TimeZoneInfo.ConvertTime(copy, time.LocalTimeZone).ToString("dddd, d MMMM, HH:mm", CultureInfo.InvariantCulture))
        : NO_COPY;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Damaged islands");
        panel.Hero("tools");
        popup.bodyTextHolder = panel.Words(NO_COPY);
        popup.actionButton = panel.MainButton("Continue", Look.Orange);
        popup.buttonTMP = popup.actionButton.Label;
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
