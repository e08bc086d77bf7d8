namespace Kestrane.Ombrix;

[Asset("updateBet")]
internal sealed class UpdateBetLayout : MessageLayout
{
    protected override void Fill(Rect card, TextPopup popup)
    {
        popup.template = "x{0}";
        popup.text = card.Text("", Look.BigNumber);
        card.Text("energy and prizes", Look.Hint);
    }
}

/// <summary>Tells the player that they have enough energy for a higher bet.</summary>
[Asset("higerBetAvailablePopup")]
internal sealed class HigherBetLayout : MessageLayout
{
    protected override float SecondsToRead => 2.4f;

    protected override void Fill(Rect card, TextPopup popup)
    {
        popup.template = "Tap x{0} for more!";
        card.Text("Higher bets are open!", Look.Number);
        popup.text = card.Text("", Look.Hint);
    }
}

/// <summary>Tells the player from which level on bets can be chosen.</summary>
[Asset("loackedBet")]
internal sealed class LockedBetLayout : MessageLayout
{
    protected override void Fill(Rect card, TextPopup popup)
    {
        popup.template = "Bets open on island {0}";
        card.Image("lock").Sized(88f, 88f);
        popup.text = card.Text("", Look.Hint);
    }
}
