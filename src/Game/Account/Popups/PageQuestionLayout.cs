namespace Kestrane.Ombrix;

/// <summary>Asks whether a web page may do what somebody has chosen there.</summary>
[Asset(ID)]
internal sealed class PageQuestionLayout : PopupLayout<AreYouSurePopup>
{
    public const string ID = "pageQuestionPopup";

    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("One question");
        panel.Hero("warning");
        popup.bodyTextHolder = panel.Words();
        popup.cancelButton = panel.MainButton("No", Look.Green);
        popup.confirmButton = panel.SmallButton("Yes, do it", Look.Red);
    }
}
