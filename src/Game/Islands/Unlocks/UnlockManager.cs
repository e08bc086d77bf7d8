using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Announces what a new level unlocks, and gives it to the player. If the game was closed before the announcement, it follows at the next start.
/// Features open at their level, with or without the announcement.
/// </summary>
internal sealed class UnlockManager(
    Player player, Characters characters, Catalog catalog, MapManager map, LevelChange levels, IslandsManager islands, PrizeManager prizes,
    TriggerEventsManager triggers, LiveopsManager liveops, MissedPrizes missed, UnlockableFeatures features, CacheManager cache)
    : IFeature, IDisposable
{
    private const string POPUP_ID = "unlockFeaturePopup", SOURCE = "unlock_bar";

    private Router router = null!;

    /// <summary>Whether the player was told of the prize, but the server hasn't saved the level yet.</summary>
    private bool isPromised;

    /// <summary>Raised when the prize of a level was given, and the bar starts again.</summary>
    public event Action? OnGiven;

    /// <summary>Whether the player has reached a level whose prize wasn't given yet.</summary>
    public bool IsUnlockWaiting => Bar.IsActive() && player.Level == Bar.GetBarLevel() + 1;

    private UnlockBar Bar => map.Unlocks;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        foreach (Unlock unlock in Bar.Unlocks)
            cache.LoadToCache(unlock.images);
        levels.OnLevelSaved += KeepPromise;
        triggers.OnAppLoadEventEnd += GiveLate;
    }

    public void Dispose()
    {
        levels.OnLevelSaved -= KeepPromise;
        triggers.OnAppLoadEventEnd -= GiveLate;
    }

    /// <summary>
    /// Returns whether the player has reached a level that unlocks something. If the level unlocks nothing, the bar starts again at once.
    /// </summary>
    public async Task<bool> HasNews()
    {
        if (!IsUnlockWaiting || Bar.CurrentUnlock().level > 0)
            return IsUnlockWaiting;

        await Bar.GrantCurrentUnlock(player.Level);
        OnGiven.Raise();
        return false;
    }

    /// <summary>Shows what the level unlocks. The chain of popups waits until everything is given.</summary>
    public Task<PopUp?> RenderUnlockPopup() => RenderUnlockPopup(GiveWhenSaved);

    private async Task<PopUp?> RenderUnlockPopup(Func<Task> give)
    {
        // The choice between the prize and its replacement may depend on an event that starts with the level.
        await liveops.WaitForPull();
        Unlock reached = Bar.CurrentUnlock();
        if (await Render(reached, catalog.GetValidPrize(reached.prizeBundleId, reached.backupPrizeBundleId)) is not { } popup)
            return null;

        return router.popUps.HoldOnceClosed(popup, give, "Giving what a level unlocks");
    }

    /// <summary>Returns the name to show, also for an event that hasn't begun yet.</summary>
    public string NameOf(Unlock unlock) =>
        features.IsRunning(unlock) || unlock.popupTextEventNotRunning == "" ? unlock.popupText : unlock.popupTextEventNotRunning;

    private async Task<PopUp?> Render(Unlock reached, CatalogItem? prize)
    {
        if (await router.popUps.FindAsync(POPUP_ID) is not UnlockFeaturePopup popup)
            return null;

        if (popup.deerFigure is Image figure && characters.FindPlaying(player)?.sprite is { } face)
            figure.Picture = face;
        await popup.Render(UnlockFeaturePopup.Character.Deer, reached.images, NameOf(reached), "");

        // Tickets and packs aren't listed, because the popup's picture shows them already.
        if (prize != null && prize.GetVirtualCurrencies().Count > 0)
            await popup.RenderPrizes(PrizeManager.CreatePrizesDictionary([prize], player.Level, "", setValue: true, includeGiftPrizes: true));
        return popup;
    }

    private async Task GiveWhenSaved()
    {
        // The bank may be read again for the island's reward. The prize is given only after that, so that it isn't counted twice.
        await islands.WaitForReward();
        await levels.WaitUntilSaved();

        // The server gives no prize for a level that it has refused. The level is reported again when the player goes on.
        isPromised = !player.IsLevelSaved;
        if (!isPromised)
            await Give();
    }

    /// <summary>Also opens the feature, because the player is on the board already.</summary>
    private async Task GiveOnBoard()
    {
        await GiveWhenSaved();
        await features.OpenOnBoard();
    }

    private void KeepPromise()
    {
        if (!isPromised)
            return;

        isPromised = false;
        Give().Forget("Giving a level's unlock prize");
    }

    private async Task Give()
    {
        Dictionary<string, long> bankBefore = player.virtualCurrency;
        (Unlock reached, UnlockPrizeReply given) = await Bar.GrantCurrentUnlock(player.Level);
        features.OpenSoon(reached);
        if (given is { Prize: { } paid, IsNew: false })
            await missed.Give(paid, RewardGainSource.Unlock, SOURCE);
        else if (given.Prize is { } prize)
        {
            missed.Strike(prize);
            try
            {
                await prizes.GrantPrizes(missed.MakeItem(prize), "", RewardGainSource.Unlock, source: SOURCE);
            }
            finally
            {
                await prizes.CheckBank(bankBefore);
            }
        }

        // The level's prize needn't include its character.
        if (characters.ById(reached.characterId) is { isOwned: false } character)
        {
            await prizes.GrantNonVCBundleItems(
                catalog.NewCatalogItemFromBundle(new PrizeBundle { bundle_id = character.id }),
                "", new PrizeOccasion(RewardGainSource.Unlock, SOURCE));
        }
        OnGiven.Raise();
    }

    /// <summary>Announces prizes that the player hasn't seen because the game was closed too early.</summary>
    private void GiveLate() => OpenLate().Forget("Announcing the prizes of earlier levels");

    private async Task OpenLate()
    {
        if (!Bar.UnlockConfigIsActive)
            return;

        while (await missed.Find(WaitingSources.UNLOCK) is { } prize && !(IsUnlockWaiting && prize.Level == player.Level))
        {
            if (await Render(Bar.FindAtLevel(prize.Level), missed.MakeItem(prize)) is { } news)
                await router.popUps.OpenAndBlockUntilDeactivated(news);
            await missed.Give(prize, RewardGainSource.Unlock, SOURCE);
        }

        // The player may have reached the level on another device.
        if (missed.IsOwed(WaitingSources.UNLOCK, player.Level))
            Bar.SetBarLevel(player.Level - 1);
        if (await HasNews() && await RenderUnlockPopup(GiveOnBoard) is { } popup)
            await router.popUps.Open(popup);
    }
}
