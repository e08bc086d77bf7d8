using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Lets developers choose the result of a payment, when the store is simulated.</summary>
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
