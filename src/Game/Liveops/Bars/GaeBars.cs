using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Creates the points bars of events, and shows their prizes to the player, one after the other.</summary>
public sealed class GaeBars(Player player, Tolvik.Game game, Catalog catalog, PrizeManager prizeManager) : IFeature
{
    private const string CLAIM_POPUP = "prize", PASSING_POPUP = "smallPrize";

    /// <summary>The worth in energy from which a prize gets a popup that has to be tapped.</summary>
    private const long LARGE = 40;

    private const long STEPS_OF_GEM = 2, COIN_VALUES_OF_STEP = 10;

    /// <summary>One grant at a time, because all share one popup.</summary>
    private readonly Turnstile claiming = new();

    internal Player Player => player;
    internal Catalog Catalog => catalog;
    internal PrizeManager Prizes => prizeManager;
    internal Router Router { get; private set; } = null!;

    public void OnSceneLoaded(Router router) => Router = router;

    /// <summary>Creates a handler for the event's run. Dispose it when the run ends.</summary>
    /// <param name="gaeBase">The event's missions, initialised already.</param>
    /// <param name="prizeGranter">The granter of the event's own screen, if it has one.</param>
    /// <param name="popupGaeBar">A second bar, in a popup, that shows the same.</param>
    public GaeBarHandler Create(
        BarOwner owner, MissionHandler gaeBase, GaeBar gaeBar, PrizeGranter? prizeGranter = null, GaeBar? popupGaeBar = null)
    {
        PrizeGranter granter = prizeGranter ?? Router.prizeGranter;
        granter.AddPoints(owner.CurrencyKey, gaeBar, owner.DynamicImages);
        return new GaeBarHandler(this, owner, gaeBase, gaeBar, granter, popupGaeBar);
    }

    /// <summary>Creates the bar of an offer, which has no event, and whose points don't fly.</summary>
    /// <param name="gaeBar">Null if the bar isn't seen.</param>
    public GaeBarHandler Create(MissionHandler gaeBase, GaeBar? gaeBar) => new(this, gaeBase, gaeBar);

    /// <summary>Returns where the player stands, on the canvas; null for bars that don't lie over the board.</summary>
    internal Transform? FindPlayer(GaeBar bar) =>
        Router.board == null || !Router.SceneObject.GetAllBelow<GaeBar>().Contains(bar) ? null : FindPlayer();

    /// <summary>Returns where the player stands, for prizes that fly from the board to other places than a bar.</summary>
    internal Transform FindPlayer() => Router.FindPlayer();

    /// <summary>Shows prizes without granting them. Ends when the player has taken them, or when they have passed by.</summary>
    /// <param name="images">The event's pictures, if the popup shows some.</param>
    /// <param name="passes">The prizes are shown for a moment, and need no tap.</param>
    /// <param name="popupId">A popup of the event's own, which opens over all others.</param>
    internal async Task Show(
        IReadOnlyDictionary<string, object?> prizes, IReadOnlyList<Dictionary<string, object?>>? images = null, string? header = null,
        bool passes = false, string? popupId = null)
    {
        Popups popUps = Router.popUps;
        await claiming.Enter(popUps.UntilDestroyed);
        try
        {
            RewardClaimPopup popup = await popUps.FindOrThrow<RewardClaimPopup>(popupId ?? (passes ? PASSING_POPUP : CLAIM_POPUP));
            // All events share the popup, so one without pictures must not show those of the event before it.
            await popup.Render(prizes, dynamicImages: images ?? [], header: header);

            // The task ends however the popup is closed, because the prizes belong to the player already.
            await (popupId == null ? popUps.OpenAndBlockUntilDeactivated(popup) : popUps.ForceOpenAndBlockUntilDeactivated(popup));
        }
        finally
        {
            claiming.Leave();
        }
    }

    /// <summary>
    /// Returns whether prizes are too small for a popup that has to be tapped. During auto-play all are, because the player isn't there to tap.
    /// </summary>
    /// <param name="amounts">By currency and by item.</param>
    internal bool ArePassing(IReadOnlyDictionary<string, long> amounts) => Router.autoPlayBar.IsActive || !AreLarge(amounts);

    /// <summary>Event currencies always count as small. An item that isn't a currency has to be opened, so it counts as large.</summary>
    private bool AreLarge(IReadOnlyDictionary<string, long> amounts) =>
        amounts.Keys.Any(name => !player.virtualCurrency.ContainsKey(name))
        || amounts.GetValueOrDefault(Currencies.STEPS) + amounts.GetValueOrDefault(Currencies.GEMS) * STEPS_OF_GEM
            + amounts.GetValueOrDefault(Currencies.COINS) / (game.GetCoinLevelValue(player.GetLevel()) * COIN_VALUES_OF_STEP) >= LARGE;
}
