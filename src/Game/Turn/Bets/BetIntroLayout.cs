namespace Kestrane.Ombrix;

[Asset("betIntroPopup")]
internal sealed class BetIntroLayout : PopupLayout<BetIntroPopup>
{
    protected override void Build(Rect panel, BetIntroPopup popup)
    {
        popup.beforeOpenDelay = Gestures.MOMENT_TO_LOOK;
        panel.Ribbon("Play for more!");
        panel.Hero("coins");
        panel.Text("Choose a higher bet, and each bridge takes more energy but brings more of everything.", Look.Body);

        Rect bets = panel.Row(gap: 24f);
        popup.bets = [.. new[] { "card", "cardBlue", "cardGold" }.Select(picture => bets.Card(200f, 150f, picture))
            .Select(card => ((Component)card, card.Text("", Look.BigNumber)))];

        popup.actionButton = panel.MainButton("Let's go!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
