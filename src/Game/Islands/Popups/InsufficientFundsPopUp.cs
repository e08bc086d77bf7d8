namespace Kestrane.Ombrix;

/// <summary>Tells the player how much of a currency is missing, and leads them to where they can win it.</summary>
public sealed class InsufficientFundsPopUp : PopUp
{
    internal const string WAY_OUT = "Build bridges";

    [SceneData] internal Button Okbutton = null!;
    [SceneData] internal Label amount = null!;

    public readonly SceneEvent OnOkClick = new();

    public override void Created()
    {
        base.Created();
        Okbutton.OnClick.Add(() =>
        {
            OnOkClick.Raise();
            Close();
        });
    }

    /// <param name="canLeave">False if the player is in a scene that they shouldn't leave.</param>
    public void Render(long missing, bool canLeave = true)
    {
        amount.Text = missing.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
        Okbutton.Label!.Text = canLeave ? WAY_OUT : "OK";
    }
}
