using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Asks the player for a rating at certain levels, if the game comes from a store that takes ratings.</summary>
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
        Send("rateus", "rate_us_popup_opened", ("response", 0));
        var popup = await router.popUps.FindAsync(RATE_US_POPUP_ID) as RateUsPopup;
        return popup?.WhileOpen(popup.OnRateSelected, OnRateSelected);
    }

    private void OnRateSelected(int rate)
    {
        Send("rateus", "rateus_response_sent", ("response", rate));
        rateUs.SetRateUsViewed();
        if (CanShowNativePopup(rate))
            rateUs.RequestReview().Forget("Asking the store for a rating");
    }
}
