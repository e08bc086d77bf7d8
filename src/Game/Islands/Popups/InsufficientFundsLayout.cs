namespace Kestrane.Ombrix;

internal abstract class InsufficientFundsLayout(string title, string heap, string currency) : PopupLayout<InsufficientFundsPopUp>
{
    protected override void Build(Rect panel, InsufficientFundsPopUp popup)
    {
        panel.Ribbon(title);
        panel.Hero(heap, 260f);
        Rect missing = panel.Row(gap: 12f);
        missing.Text("You need", Look.Body);
        missing.Image(currency).Sized(64f, 64f);
        popup.amount = missing.Text("", Look.Strong with { Size = 52f });
        missing.Text("more.", Look.Body);
        AddHint(panel);
        popup.Okbutton = panel.MainButton(InsufficientFundsPopUp.WAY_OUT, Look.Orange);
    }

    protected virtual void AddHint(Rect panel)
    {
    }
}

[Asset("insufficientFunds")]
internal sealed class InsufficientCoinsLayout() : InsufficientFundsLayout("Not enough coins", "coins", "coin");

[Asset("insufficientGems")]
internal sealed class InsufficientGemsLayout() : InsufficientFundsLayout("Not enough gems", "gem", "gem")
{
    protected override void Build(Rect panel, InsufficientFundsPopUp popup)
    {
        // The popup with the price may stay open below this one.
        popup.isCanBeOverlay = true;
        base.Build(panel, popup);
    }

    protected override void AddHint(Rect panel) => panel.Text("Find gems on pillars and in gifts.", Look.Body);
}
