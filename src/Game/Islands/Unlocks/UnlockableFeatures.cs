using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Opens the features to which the unlock bar has led. The bar is full on the island, but most features are seen on the board: there they open, once
/// the player is back and has heard everything else.
/// </summary>
internal sealed class UnlockableFeatures(Managers managers, Player player, MapManager map, TriggerEventsManager triggers, GameHost host)
    : IFeature, IDisposable
{
    /// <summary>The level whose feature is still to be opened.</summary>
    private const string LEVEL_KEY = "unlock_bar_opens";
    private const int UNKNOWN = -1;

    private IUnlockableManager[] features = [];
    private Router router = null!;
    private bool isOpening;

    private Preferences Preferences => host.Preferences;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        features = [.. managers.All<IUnlockableManager>()];
        foreach (IUnlockableManager feature in features)
            feature.OnInitComplete += CatchUp;
        triggers.OnAppLoadEventEnd += OpenNext;
        triggers.OnGameTabSelectedAfterPopups += OpenNext;
        CatchUp();
    }

    public void Dispose()
    {
        foreach (IUnlockableManager feature in features)
            feature.OnInitComplete -= CatchUp;
        triggers.OnAppLoadEventEnd -= OpenNext;
        triggers.OnGameTabSelectedAfterPopups -= OpenNext;
    }

    /// <summary>What the level brings can be played now. So can all that is no feature.</summary>
    public bool IsRunning(Unlock unlock) => !Of(unlock).Any() || Of(unlock).Any(feature => feature.IsEventActive);

    /// <summary>The bar was full. Its feature opens when the player comes back to the board, also after a restart.</summary>
    public void OpenSoon(Unlock reached)
    {
        if (Of(reached).Any())
            Preferences.SetInt(LEVEL_KEY, reached.level);
    }

    private IEnumerable<IUnlockableManager> Of(Unlock unlock) => features.Where(feature => feature.UnlockId == unlock.unlockId);

    /// <summary>Who has come further than a feature's level, perhaps on another device, has it open. Bets open when they are explained.</summary>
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

    private void OpenNext()
    {
        int level = Preferences.GetInt(LEVEL_KEY);
        if (level > 0 && !isOpening && router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME)
            Open(map.Unlocks.FindAtLevel(level)).Forget("Opening what the unlock bar has led to");
    }

    /// <summary>One that has opened by itself meanwhile, or can't be shown now, is only noted.</summary>
    private async Task Open(Unlock reached)
    {
        isOpening = true;
        try
        {
            Preferences.Delete(LEVEL_KEY);
            foreach (IUnlockableManager feature in Of(reached).ToArray())
            {
                bool isOpen = Preferences.GetInt(feature.UnlockPlayerPrefsKey) == 1;
                Preferences.SetInt(feature.UnlockPlayerPrefsKey, 1);
                if (!feature.IsEventActive)
                    continue;

                if (!isOpen)
                    await feature.Unlock();
                if (feature.HasIntroPopup && await feature.RenderIntroPopup() is { } popup)
                    await router.popUps.OpenAndBlockUntilDeactivated(popup);
            }
        }
        finally
        {
            isOpening = false;
        }
    }
}
