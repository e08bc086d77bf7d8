using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Tells the player why no bridge can be built: either energy is missing, and when and where they get more, or a smaller bet would do.
/// </summary>
[Follows(EventType.OutOfSteps)]
public sealed class OutOfStepsPopupPredicate : PredicateRender
{
    private const string POPUP_ID = "outOfEnergyPopup";
    private const string COMMERCIAL_KEEP_PLAYING = "commercial_keep_playing";
    private const string COMMERCIAL_KEEP_PLAYING_LITE_MODE = "commercial_keep_playing_lite_mode";

    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly BetManager betManager;
    private readonly LiteModeManager liteModeManager;
    private readonly ShopManager shop;
    private readonly OffersManager offers;
    private readonly DailyRewardManger calendar;
    private readonly Router router;

    public OutOfStepsPopupPredicate(
        Player player, Tolvik.Game game, BetManager betManager, LiteModeManager liteModeManager, ShopManager shop, OffersManager offers,
        DailyRewardManger calendar, Router router)
    {
        this.shop = shop;
        this.offers = offers;
        this.player = player;
        this.game = game;
        this.betManager = betManager;
        this.liteModeManager = liteModeManager;
        this.calendar = calendar;
        this.router = router;
    }

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(player.GetSteps() < game.bet.value ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        bool canBetLess = player.GetSteps() >= game.bet.Smallest;
        if (!canBetLess && await OpenOutOfEnergyPopup() is { } offer)
            return offer;

        if (await router.popUps.FindAsync(POPUP_ID) is not OutOfEnergyPopup popup)
            return null;

        popup.playOnButton.SceneObject.SetActive(liteModeManager.CanJoinLiteMode());
        popup.WhileOpen(popup.playOnButton.OnClick, () => liteModeManager.EnterLiteMode().Forget("Playing on without energy"));
        if (!canBetLess)
        {
            string tomorrow = calendar.HasPresentTomorrow ? " Tomorrow brings a gift, too." : "";
            await popup.Render(null, $"{game.energyRegenerationAmount} energy is on its way.{tomorrow}", null, router.stepsTimer);
            return popup;
        }

        await popup.Render(null, $"This bet needs {game.bet.value}, and you have {player.GetSteps()} left.", "Bet less", null);
        return popup.WhileOpen(popup.OnActionButtonClicked, betManager.ChooseSmallestBet);
    }

    /// <summary>Returns null if no energy is for sale.</summary>
    private async Task<PopUp?> OpenOutOfEnergyPopup()
    {
        string name = liteModeManager.CanJoinLiteMode() ? COMMERCIAL_KEEP_PLAYING_LITE_MODE : COMMERCIAL_KEEP_PLAYING;
        if (shop.GetShop.GetStoreItems(PromotionType.OutOfEnergyType, ignoreAvailability: false) is not [{ } item, ..]
            || await router.popUps.FindUnused<KeepPlayingOffer>(name) is not { } popup)
            return null;

        popup.tomorrow.SceneObject.SetActive(calendar.HasPresentTomorrow);
        await offers.Render(popup, item, router.stepsTimer, useEnergyTime: true, source: ShopManager.PopupOpenSource.out_of_steps);
        return popup;
    }
}
