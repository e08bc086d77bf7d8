namespace Kestrane.Ombrix;

[Asset("insufficientFunds")]
internal sealed class InsufficientFundsLayout : PopupLayout<InsufficientFundsPopUp>
{
    protected override void Build(Rect panel, InsufficientFundsPopUp popup)
    {
        panel.Ribbon("Not enough coins");
        panel.Hero("coins", 260f);
        Rect missing = panel.Row(gap: 12f);
        missing.Text("You need", Look.Body);
        missing.Image("coin").Sized(64f, 64f);
        popup.amount = missing.Text("", Look.Strong with { Size = 52f });
        missing.Text("more.", Look.Body);
        popup.Okbutton = panel.MainButton("Build bridges", Look.Orange);
    }
}
