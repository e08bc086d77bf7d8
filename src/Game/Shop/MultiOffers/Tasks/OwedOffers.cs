using System.Text.Json;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Offers in which the player has finished a locked task while their popup was closed. They open by themselves when the board is idle,
/// unless the player opens them before.
/// </summary>
public sealed class OwedOffers(
    Player player, IAutoPlayManager autoPlay, PrizeManager prizes, UiEventManager uiEvents, GameHost host) : IFeature, ITellsMoments, IDisposable
{
    private const string CACHE_KEY = "TIO_FORCE_OPEN_OWED_MULTI_OFFER_IDS";
    private const float RECHECK_DELAY_SEC = 1f;

    private readonly List<string> owedMultiOfferIds = Read(host);
    private Router router = null!;
    private CancellationTokenSource recheck = new();
    private int countProcessingPrizes;

    public event Action<Moment>? OnMoment;

    /// <summary>The number of offers that could open now.</summary>
    public int Due => player.IsInTutorial || !IsOnBoard || router.popUps.OpenPopupsAmount > 0 ? 0 : owedMultiOfferIds.Count;

    private bool IsOnBoard => router.SceneObject.Scene == host.Scenes.Active && router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.IsSelected();

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        router.popUps.ContinueWithAfterEvent(EventType.PostAppLoad, Watch);
    }

    public void MarkOwed(string multiOfferId)
    {
        if (owedMultiOfferIds.Contains(multiOfferId))
            return;

        owedMultiOfferIds.Add(multiOfferId);
        Save();
        CheckSoon();
    }

    public string? TakeNext()
    {
        string? next = owedMultiOfferIds.FirstOrDefault();
        if (next != null)
            ConsumeOwed(next);
        return next;
    }

    /// <summary>The player has opened the offer.</summary>
    public void ConsumeOwed(string multiOfferId)
    {
        if (owedMultiOfferIds.Remove(multiOfferId))
            Save();
    }

    /// <summary>Removes offers that no longer exist.</summary>
    public void SyncOffers(IReadOnlyCollection<string> valid)
    {
        if (owedMultiOfferIds.RemoveAll(id => !valid.Contains(id)) > 0)
            Save();
    }

    public void Dispose()
    {
        recheck.Cancel();
        prizes.OnPrizesGrantStarted -= BeginPrizes;
        prizes.OnNonVcPrizesGrantStarted -= BeginPrizes;
        prizes.OnPrizesGranted -= EndPrizes;
        prizes.OnNonVcPrizesGranted -= EndPrizes;
    }

    private static List<string> Read(GameHost host)
    {
        try
        {
            return Json.Read<List<string>>(host.Preferences.GetText(CACHE_KEY)) ?? [];
        }
        catch (JsonException failure)
        {
            host.Report("[TaskInOfferForceOpen] Fail to load data: " + failure.Message, failure);
            return [];
        }
    }

    private void Save()
    {
        host.Preferences.SetText(CACHE_KEY, Json.Write(owedMultiOfferIds));
        host.Preferences.Save();
    }

    private void Watch()
    {
        router.popUps.OnPopNavigateable += _ => CheckSoon();
        router.popUps.OnActivatePopupsFromEventEnd += _ => CheckSoon();
        router.board.OnTurnEnded.Add(Open);
        prizes.OnPrizesGrantStarted += BeginPrizes;
        prizes.OnNonVcPrizesGrantStarted += BeginPrizes;
        prizes.OnPrizesGranted += EndPrizes;
        prizes.OnNonVcPrizesGranted += EndPrizes;
        CheckSoon();
    }

    private void BeginPrizes() => countProcessingPrizes++;

    private void EndPrizes(string? source, IReadOnlyList<CatalogItem> items)
    {
        countProcessingPrizes = Math.Max(0, countProcessingPrizes - 1);
        CheckSoon();
    }

    private void CheckSoon()
    {
        if (owedMultiOfferIds.Count == 0)
            return;

        recheck.Cancel();
        recheck = new CancellationTokenSource();
        Check(recheck.Token).Forget("Opening an offer with a finished task");
    }

    private async Task Check(CancellationToken token)
    {
        await router.Clock.Delay(RECHECK_DELAY_SEC, token);
        if (!router.board.IsTurnInProgress)
            Open();
        else if (router.buildButton.IsAutoPlayOn)
            autoPlay.StopAutoPlay();
    }

    /// <summary>Opens owed offers, if no prize, popup or blocked input is in the way.</summary>
    private void Open()
    {
        if (Due > 0 && countProcessingPrizes == 0 && !uiEvents.IsBlocked && !router.popUps.HasEventsInStack())
            OnMoment?.Invoke(new Moment(EventType.LockedTaskCompleted));
    }
}
