/*
 * Offers the calls of a games service with nothing behind them: the methods that return nothing
 * have empty bodies, and the status members answer false. The constructor hooks Authenticate to
 * the player's login, so an implementation placed there would run on login without further wiring.
 * No state is kept, so the order of calls has no effect, and game code can report bets, levels or
 * purchases without checking the platform first.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Achievements and statistics of a games-services account. A desktop has none, so nothing is asked for, shown or reported. Whoever brings
/// the game to a system that has one begins here.
/// </summary>
public sealed class GooglePlayGamesManager : IFeature, IDisposable
{
    public GooglePlayGamesManager(LoginManager login) => login.OnPlayerLogin.Add(_ => Authenticate());

    /// <summary>
    /// Static, so it can be asked before an instance exists.
    /// </summary>
    public static bool IsCurrentPlatformSupported => false;
    public bool IsAuthenticated => false;

    public void Authenticate() { }
    /// <summary>
    /// The task is already complete, so a caller that awaits it goes straight on with a failed
    /// sign-in.
    /// </summary>
    public Task<bool> ManuallyAuthenticate() => Task.FromResult(false);
    public void OnAuthenticated() { }
    public void ShowAchievementsUI() { }

    public void RequestSync() { }
    public void Sync() { }
    public void SyncGameStats() { }

    /// <summary>
    /// The reports from here on drop their arguments.
    /// </summary>
    public void OnBetPlaced(int betValue) { }
    public void OnGaeBarCompleted() { }
    public void OnCardPackGranted(
        string packId, string offerId, IReadOnlyList<Card> winningCards, string source, string analyticsPackId, string itemPrice)
    { }
    public void OnMiniGameComplete(MiniGameType game) { }
    public void OnCompleteAttack() { }
    public void OnCompleteSteal() { }
    public void OnIslandCompleted() { }
    public void OnLevelChanged() { }
    public void OnStepsStatisticUpdated() { }
    public void OnStarsChanged() { }
    public void OnAlbumCompleted() { }
    public void OnJokerCardReceived() { }
    public void OnFacebookLoggedIn() { }
    public void OnPlayerMissionUpdated(string mission, int before, int after) { }
    public void OnSetComplete() { }
    public void OnInvitedFriendReachedLevel() { }
    public void OnPurchaseCompleted(CatalogItem item, CatalogItem? additionalRewards, string transactionId) { }
    public void OnTutorialCompleted() { }

    public void UnlockAchievement(string id) { }
    public void IncrementAchievement(string id, int steps) { }
    public void UnlockLevelAchievement() { }
    public void ReportProgress() { }
    public void ReportStatistic(string eventName, string propertyName, string statisticName) { }
    public void ReportIncrement(string eventName, IReadOnlyDictionary<string, object?> extraProperties) { }

    public void Dispose() { }
}
