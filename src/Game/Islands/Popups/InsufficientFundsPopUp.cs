namespace Kestrane.Ombrix;

/// <summary>Says how much is missing, and leads to where it can be won.</summary>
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

    /// <param name="canLeave">Off: the player is in the midst of something that leaving would end.</param>
    public void Render(long missing, bool canLeave = true)
    {
        amount.Text = missing.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
        Okbutton.Label!.Text = canLeave ? WAY_OUT : "OK";
    }
}
