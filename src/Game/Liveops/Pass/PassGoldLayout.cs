namespace Kestrane.Ombrix;

/// <summary>Shows all golden prizes before the player pays for them.</summary>
[Asset("season_pass_gold")]
internal sealed class PassGoldLayout : PopupLayout<ConfirmationItemPopUp>
{
    private const float PRIZES_WIDTH = 780f, PRIZE_SIZE = 150f;
    private const int LONGEST_LINE = 4;

    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, ConfirmationItemPopUp popup)
    {
        popup.isCanBeOverlay = true;
        popup.header = panel.Ribbon("", "ribbonPass");
        popup.bodyTextHolder = panel.Words();
        popup.bodyTextHolder.textEl.Sized(PRIZES_WIDTH);
        Rect stage = panel.Column(padding: new(24f, 28f, 24f, 40f)).Sized(PRIZES_WIDTH).Background("cardGold");
        popup.prizes = stage.PrizesInLines(PRIZE_SIZE, LONGEST_LINE);
        popup.prizes.OnShown.Add(count => stage.SceneObject.SetActive(count > 0));
        popup.picture = panel.Hero("chestGold", 260f).Transform.Parent!;
        popup.finalFinishButton = panel.MainButton("", Look.Green).Breathes();
        Rect price = popup.finalFinishButton.Row(gap: 12f).At(Spot.Middle, y: 8f);
        popup.prizeIcon = price.Image("gem").Sized(72f, 72f);
        popup.price = price.Text("", popup.finalFinishButton.Label!.Style);
        popup.close = popup.closeFinishNowButton = panel.SmallButton("Not now", Look.Grey);
    }
}
