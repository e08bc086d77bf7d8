using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Opens the features that the unlock bar has unlocked. The bar gets full on the island, but most features are on the board, so they open when
/// the player is back there. Their introductions follow after all other popups.
/// </summary>
internal sealed class UnlockableFeatures(Managers managers, Player player, MapManager map, TriggerEventsManager triggers, GameHost host)
    : IFeature, IHoldsMoments, IDisposable
{
    /// <summary>The key of the level whose feature still has to be opened.</summary>
    private const string LEVEL_KEY = "unlock_bar_opens";
    private const int UNKNOWN = -1;

    private IUnlockableManager[] features = [];
    private Router router = null!;
    private Task opening = Task.CompletedTask;

    private Preferences Preferences => host.Preferences;
    private Unlock Reached => map.Unlocks.FindAtLevel(Preferences.GetInt(LEVEL_KEY));
    private bool IsOnBoard => router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        features = [.. managers.All<IUnlockableManager>()];
        foreach (IUnlockableManager feature in features)
            feature.OnInitComplete += CatchUp;
        triggers.OnAppLoadEventEnd += OpenNext;
        triggers.OnGameTabSelectedAfterPopups += OpenNext;
        CatchUp();
        if (map.Unlocks.UnlockConfigIsActive && KnowsBets())
            managers.Bets.SkipIntroduction();
        KeepLocked();
    }

    public void Dispose()
    {
        foreach (IUnlockableManager feature in features)
            feature.OnInitComplete -= CatchUp;
        triggers.OnAppLoadEventEnd -= OpenNext;
        triggers.OnGameTabSelectedAfterPopups -= OpenNext;
    }

    /// <summary>Returns whether the unlocked feature can be used now. Always true for prizes.</summary>
    public bool IsRunning(Unlock unlock) => !Of(unlock).Any() || Of(unlock).Any(feature => feature.IsEventActive);

    /// <summary>Opens the feature of a full bar when the player returns to the board, also after a restart.</summary>
    public void OpenSoon(Unlock reached)
    {
        if (!Of(reached).Any())
            return;

        Preferences.SetInt(LEVEL_KEY, reached.level);
        KeepLocked();
    }

    /// <summary>Opens waiting features if the player sees them. They are introduced after the next return to the board.</summary>
    public Task OpenOnBoard() => IsWaiting() && IsOnBoard ? OpenOnce() : Task.CompletedTask;

    /// <summary>Opens waiting features before the popups of a new level, which may mention them.</summary>
    public Task WaitUntilFree(EventType moment) => moment == EventType.LevelAchieved ? OpenOnBoard() : Task.CompletedTask;

    private IEnumerable<IUnlockableManager> Of(Unlock unlock) => features.Where(feature => feature.UnlockId == unlock.unlockId);

    /// <summary>
    /// Opens all features below the player's level, which may have been reached on another device. Bets open when they are announced.
    /// </summary>
    private void CatchUp()
    {
        if (!map.Unlocks.UnlockConfigIsActive)
            return;

        foreach (IUnlockableManager feature in features.Where(feature => feature.UnlockId != UnlockId.Bet))
        {
            int start = feature.StartingLevelAvailable ?? map.Unlocks.FindUnlock(feature.UnlockId).level;
            if (Preferences.GetInt(feature.UnlockPlayerPrefsKey, UNKNOWN) == UNKNOWN || player.Level > start)
                Preferences.SetInt(feature.UnlockPlayerPrefsKey, player.Level >= start ? 1 : 0);
        }
    }

    /// <summary>Whether the player has heard of bets, perhaps on another device.</summary>
    private bool KnowsBets()
    {
        bool hasNews = IsWaiting() || map.Unlocks.GetBarLevel() < player.Level;
        return player.Level > managers.Bets.StartingLevelAvailable
            || (managers.Bets.BetIsAvailable() && map.Unlocks.Announces(UnlockId.Bet) && !hasNews);
    }

    private bool IsWaiting() => Preferences.GetInt(LEVEL_KEY) > 0;

    private IUnlockableManager[] FindClosed() =>
        IsWaiting() ? [.. Of(Reached).Where(feature => Preferences.GetInt(feature.UnlockPlayerPrefsKey) != 1)] : [];

    private void KeepLocked()
    {
        foreach (IUnlockableManager feature in FindClosed().Where(feature => feature.IsEventActive))
            feature.KeepLocked();
    }

    private void OpenNext()
    {
        if (IsWaiting() && IsOnBoard)
            Introduce().Forget("Introducing an unlocked feature");
    }

    private async Task Introduce()
    {
        await OpenOnce();
        IUnlockableManager[] opened = [.. Of(Reached)];
        Preferences.Delete(LEVEL_KEY);
        foreach (IUnlockableManager feature in opened)
        {
            if (!feature.IsEventActive || !feature.HasIntroPopup || await feature.RenderIntroPopup() is not { } popup)
                continue;

            await triggers.WaitForTurn();
            await router.popUps.OpenAndBlockUntilDeactivated(popup);
        }
    }

    private Task OpenOnce() => opening.IsCompleted ? opening = Open() : opening;

    /// <summary>Opens all waiting features. Several may share a flag, and a feature that has opened by itself meanwhile stays as it is.</summary>
    private async Task Open()
    {
        IUnlockableManager[] closed = FindClosed();
        foreach (IUnlockableManager feature in closed)
            Preferences.SetInt(feature.UnlockPlayerPrefsKey, 1);
        foreach (IUnlockableManager feature in closed.Where(feature => feature.IsEventActive))
            await feature.Unlock();
    }
}
