namespace Kestrane.Ombrix;

/// <summary>Says how much is missing, and leads to where it can be won.</summary>
public sealed class InsufficientFundsPopUp : PopUp
{
    [SceneData] internal Button Okbutton = null!;
    [SceneData] internal Label amount = null!;

    public event Action? OnOkClick;

    public override void Created()
    {
        base.Created();
        Okbutton.OnClick.Add(() =>
        {
            OnOkClick.Raise();
            Close();
        });
    }

    public void Render(long missing) =>
        amount.Text = missing.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
}
