using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Makes the points bars of the events, and lets their players take what they have won there, one after the other.</summary>
public sealed class GaeBars(Player player, Catalog catalog, PrizeManager prizeManager) : IFeature
{
    private const string CLAIM_POPUP = "prize";

    /// <summary>All share one popup.</summary>
    private readonly SemaphoreSlim claiming = new(1, 1);

    /// <summary>Events make their bars as soon as the scene is there.</summary>
    public int Place => 0;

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

    /// <summary>Ends when the player has taken them. They are still to be given.</summary>
    /// <param name="images">Of the event, if the popup shows some.</param>
    internal async Task Show(
        IReadOnlyDictionary<string, object?> prizes, IReadOnlyList<Dictionary<string, object?>>? images = null, string? header = null)
    {
        Popups popUps = Router.popUps;
        await claiming.WaitAsync(popUps.UntilDestroyed);
        try
        {
            RewardClaimPopup popup = await popUps.FindOrThrow<RewardClaimPopup>(CLAIM_POPUP);
            await popup.Render(prizes, dynamicImages: images, header: header);

            // Whatever closes it: what was won is the player's.
            await popUps.OpenAndBlockUntilDeactivated(popup);
        }
        finally
        {
            claiming.Release();
        }
    }
}
