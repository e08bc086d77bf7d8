using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Asks those who build the game how a payment is to go, where the shop for money is on trial.</summary>
internal sealed class TrialPayments(IAppStore appStore) : IFeature
{
    public void OnSceneLoaded(Router router)
    {
        if (appStore is not TrialAppStore store)
            return;

        store.Ask = async price =>
        {
            TrialPaymentPopup popup = await router.popUps.FindOrThrow<TrialPaymentPopup>(TrialPaymentPopup.ID);
            popup.Render(price.Text);
            await router.popUps.OpenAndBlockUntilDeactivated(popup);
            return popup.Answer;
        };
    }
}
