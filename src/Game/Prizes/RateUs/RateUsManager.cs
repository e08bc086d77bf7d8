using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Asks for a rating at certain levels. Where there is no store to rate the game in, nobody is asked.</summary>
public sealed class RateUsManager(Player player, TitleData titleData, IStoreReview review, Preferences preferences) : IFeature
{
    private const string RATE_US_POPUP_ID = "rateus_popup";

    private readonly RateUs rateUs = new(titleData, review, preferences);
    private Router router = null!;
    private RateConfig config = new();

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        config = rateUs.GetConfig();
    }

    public bool CanViewRateUsPopup() => rateUs.HasStore && rateUs.CanViewRateUsPopup() && IsRateUsLevel();

    public bool IsRateUsLevel() => config.levelTriggers.Contains(player.GetLevel());

    public bool CanShowNativePopup(int rate) => rate >= config.rankNativePopupRequirement;

    public async Task<PopUp?> RenderPopup()
    {
        SendEvent("rate_us_popup_opened", 0);
        if (await router.popUps.FindAsync(RATE_US_POPUP_ID) is not RateUsPopup popup)
            return null;

        popup.OnRateSelected += Rated;
        return popup;

        void Rated(int rate)
        {
            popup.OnRateSelected -= Rated;
            OnRateSelected(rate);
        }
    }

    private void OnRateSelected(int rate)
    {
        SendEvent("rateus_response_sent", rate);
        rateUs.SetRateUsViewed();
        if (CanShowNativePopup(rate))
            rateUs.RequestReview().Forget("Asking the store for a rating");
    }

    private static void SendEvent(string name, int rate) => EventsManager.Instance.SendEvent(new Dictionary<string, string>
    {
        ["table"] = "rateus",
        ["event"] = name,
        ["response"] = rate.ToString(CultureInfo.InvariantCulture)
    });
}
