using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Makes the points bars of the events, and lets their players take what they have won there, one after the other.</summary>
public sealed class GaeBars(Player player, Tolvik.Game game, Catalog catalog, PrizeManager prizeManager) : IFeature
{
    private const string CLAIM_POPUP = "prize", PASSING_POPUP = "smallPrize";

    /// <summary>In steps: from here on a prize is worth a screen of its own, and a tap.</summary>
    private const long LARGE = 40;

    private const long STEPS_OF_GEM = 2, COIN_VALUES_OF_STEP = 10;

    /// <summary>All share one popup.</summary>
    private readonly SemaphoreSlim claiming = new(1, 1);

    internal Player Player => player;
    internal Catalog Catalog => catalog;
    internal PrizeManager Prizes => prizeManager;
    internal Router Router { get; private set; } = null!;

    public void OnSceneLoaded(Router router) => Router = router;

    /// <summary>For as long as the event runs. Dispose it then.</summary>
    /// <param name="gaeBase">Initialised already.</param>
    /// <param name="prizeGranter">That of the event's own screen, if it has one.</param>
    /// <param name="popupGaeBar">Shows the same in a popup.</param>
    public GaeBarHandler Create(
        BarOwner owner, MissionHandler gaeBase, GaeBar gaeBar, PrizeGranter? prizeGranter = null, GaeBar? popupGaeBar = null)
    {
        PrizeGranter granter = prizeGranter ?? Router.prizeGranter;
        granter.AddPoints(owner.CurrencyKey, gaeBar, owner.DynamicImages);
        return new GaeBarHandler(this, owner, gaeBase, gaeBar, granter, popupGaeBar);
    }

    /// <summary>The bar of an offer, which has no event, and whose points don't fly.</summary>
    public GaeBarHandler Create(MissionHandler gaeBase, GaeBar gaeBar) => new(this, gaeBase, gaeBar);

    /// <summary>Where the player stands, on the canvas; nothing for bars that don't lie over the board.</summary>
    internal Transform? FindPlayer(GaeBar bar) =>
        Router.board == null || !Router.SceneObject.GetAllBelow<GaeBar>().Contains(bar) ? null : FindPlayer();

    /// <summary>The same for what flies elsewhere from the board.</summary>
    internal Transform FindPlayer() => Router.FindPlayer();

    /// <summary>Ends when the player has taken them, or when they have passed by. They are still to be given.</summary>
    /// <param name="images">Of the event, if the popup shows some.</param>
    /// <param name="passes">They are seen for a moment, and need no tap.</param>
    /// <param name="popupId">One of its own, which lies over all that is open.</param>
    internal async Task Show(
        IReadOnlyDictionary<string, object?> prizes, IReadOnlyList<Dictionary<string, object?>>? images = null, string? header = null,
        bool passes = false, string? popupId = null)
    {
        Popups popUps = Router.popUps;
        await claiming.WaitAsync(popUps.UntilDestroyed);
        try
        {
            RewardClaimPopup popup = await popUps.FindOrThrow<RewardClaimPopup>(popupId ?? (passes ? PASSING_POPUP : CLAIM_POPUP));
            await popup.Render(prizes, dynamicImages: images, header: header);

            // Whatever closes it: what was won is the player's.
            await (popupId == null ? popUps.OpenAndBlockUntilDeactivated(popup) : popUps.ForceOpenAndBlockUntilDeactivated(popup));
        }
        finally
        {
            claiming.Release();
        }
    }

    /// <summary>Whether prizes are too small for a screen of their own. While bridges build themselves all are: nobody is there to tap.</summary>
    /// <param name="amounts">By currency and by item.</param>
    internal bool ArePassing(IReadOnlyDictionary<string, long> amounts) => Router.autoPlayBar.IsActive || !AreLarge(amounts);

    /// <summary>Currencies of events are small change. Whatever isn't a currency has to be opened.</summary>
    private bool AreLarge(IReadOnlyDictionary<string, long> amounts) =>
        amounts.Keys.Any(name => !player.virtualCurrency.ContainsKey(name))
        || amounts.GetValueOrDefault(Currencies.STEPS) + amounts.GetValueOrDefault(Currencies.GEMS) * STEPS_OF_GEM
            + amounts.GetValueOrDefault(Currencies.COINS) / (game.GetCoinLevelValue(player.GetLevel()) * COIN_VALUES_OF_STEP) >= LARGE;
}
