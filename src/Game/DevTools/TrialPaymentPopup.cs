/*
 * Shows a price and remembers which of four buttons was pressed. Call Render before each opening,
 * and read Answer once the window has closed.
 */
using Kestrane.Platform;

namespace Kestrane.Ombrix;

/// <summary>Simulates the device's payment window.</summary>
internal sealed class TrialPaymentPopup : PopUp
{
    public const string ID = "trialPaymentPopup";

    [SceneData] internal Label price = null!;
    [SceneData] internal Button pay = null!, payInWebShop = null!, refuse = null!, breakOff = null!;

    public TrialAnswer Answer { get; private set; }

    /// <summary>
    /// Cancel remains the answer if the window closes without a button. Without this reset an
    /// earlier choice would count again.
    /// </summary>
    public void Render(string cost) => (price.Text, Answer) = (cost, TrialAnswer.Cancel);

    public override void Created()
    {
        base.Created();
        Bind(pay, TrialAnswer.Pay);
        Bind(payInWebShop, TrialAnswer.PayInWebShop);
        Bind(refuse, TrialAnswer.Refuse);
        Bind(breakOff, TrialAnswer.BreakOff);

        void Bind(Button button, TrialAnswer answer) => button.OnClick.Add(() =>
        {
            // Set before closing, because the caller reads it afterwards.
            Answer = answer;
            Close();
        });
    }
}
