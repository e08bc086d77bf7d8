namespace Kestrane.Ombrix;

/// <summary>Tells what bets are, when the player may choose them from now on.</summary>
[Asset("betIntroPopup")]
internal sealed class BetIntroLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        popup.beforeOpenDelay = Gestures.MOMENT_TO_LOOK;
        panel.Ribbon("Play for more!");
        panel.Hero("coins");
        panel.Text("Choose a higher bet, and each bridge takes more energy but brings more of everything.", Look.Body);

        Rect bets = panel.Row(gap: 24f);
        foreach ((string bet, string picture) in new[] { ("x1", "card"), ("x2", "cardBlue"), ("x5", "cardGold") })
            bets.Card(200f, 150f, picture).Text(bet, Look.BigNumber);

        popup.actionButton = panel.MainButton("Let's go!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
