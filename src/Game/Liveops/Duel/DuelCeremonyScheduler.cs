/*
 * Holds a request for a ceremony until the board is free, then raises OnCeremonyReady once. Events
 * from popups, input and prize grants keep two counters up to date or simply prompt another look,
 * and each look goes through TryFire. Raising the event reserves nothing: whoever runs the
 * ceremony calls Reserve, and later Release, which lets waiters go on and looks for the next
 * request.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Finds the moment for a ceremony: no turn, popup or grant may be running. During a ceremony, all other popups wait.</summary>
internal sealed class DuelCeremonyScheduler : IDisposable
{
    private readonly Popups popups;
    private readonly UiEventManager uiEvents;
    private readonly PrizeManager prizes;
    private readonly Func<bool> canRunCeremony;
    /// <summary>
    /// Not null exactly while a ceremony is reserved, so it serves both as the flag and as the task
    /// that waiters await.
    /// </summary>
    private TaskCompletionSource? ceremonyEndSource;
    /// <summary>
    /// Counters and not flags, because chains or grants may overlap: when one of two ends, the
    /// board is still busy.
    /// </summary>
    private int runningEventsCount, activeGrantsCount;

    public DuelCeremonyScheduler(Popups popups, UiEventManager uiEvents, PrizeManager prizes, Func<bool> canRunCeremony)
    {
        (this.popups, this.uiEvents, this.prizes, this.canRunCeremony) = (popups, uiEvents, prizes, canRunCeremony);
        popups.OnActivatePopupsFromEventStart += CountUp;
        popups.OnActivatePopupsFromEventEnd += CountDown;
        popups.OnPopNavigateable += LookAgain;
        uiEvents.OnSetInteractable += LookAgain;
        prizes.OnPrizesGrantStarted += BeginPrizes;
        prizes.OnPrizesGranted += EndPrizes;
    }

    public event Action? OnCeremonyReady;

    public bool IsPending { get; private set; }

    /// <summary>Nothing else is shown or running on the board.</summary>
    public bool IsBoardFree =>
        !IsReserved && !uiEvents.IsBlocked && popups.OpenPopupsAmount == 0 && IsLobbyIdle(insideEvent: false) && canRunCeremony();

    private bool IsReserved => ceremonyEndSource != null;

    /// <summary>
    /// May raise OnCeremonyReady before it returns, so subscribe first. Marking twice before the
    /// event still gives one ceremony.
    /// </summary>
    public void MarkPending()
    {
        IsPending = true;
        TryFire();
    }

    public void ClearPending() => IsPending = false;

    public void TryFire()
    {
        if (!IsPending || !IsBoardFree)
            return;

        // Cleared before the event, so that a handler that leads back here doesn't raise it again,
        // and one that marks a new request doesn't lose it.
        IsPending = false;
        OnCeremonyReady.Raise();
    }

    /// <param name="insideEvent">The caller belongs to a chain of popups, which isn't counted then.</param>
    public bool IsLobbyIdle(bool insideEvent) => activeGrantsCount == 0 && runningEventsCount <= (insideEvent ? 1 : 0);

    /// <summary>Holds all other popups back until <see cref="Release"/>.</summary>
    public void Reserve() => ceremonyEndSource ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);

    public void Release()
    {
        TaskCompletionSource? ended = ceremonyEndSource;
        // Must come before TryFire, since IsBoardFree is false as long as the source is set.
        ceremonyEndSource = null;
        ended?.TrySetResult();
        TryFire();
    }

    public Task WaitForCeremonyEnd() => ceremonyEndSource?.Task ?? Task.CompletedTask;

    public void Dispose()
    {
        popups.OnActivatePopupsFromEventStart -= CountUp;
        popups.OnActivatePopupsFromEventEnd -= CountDown;
        popups.OnPopNavigateable -= LookAgain;
        uiEvents.OnSetInteractable -= LookAgain;
        prizes.OnPrizesGrantStarted -= BeginPrizes;
        prizes.OnPrizesGranted -= EndPrizes;
        // Cleared before Release, which then frees the waiters without announcing another
        // ceremony.
        IsPending = false;
        Release();
    }

    private void CountUp(EventType moment) => runningEventsCount++;

    private void CountDown(EventType moment)
    {
        // Stays at zero for an end whose start wasn't seen. At -1, the next chain would bring the
        // count to 0 and look idle while running.
        runningEventsCount = Math.Max(0, runningEventsCount - 1);
        TryFire();
    }

    private void BeginPrizes() => activeGrantsCount++;

    private void EndPrizes(string? source, IReadOnlyList<CatalogItem> items)
    {
        activeGrantsCount = Math.Max(0, activeGrantsCount - 1);
        TryFire();
    }

    private void LookAgain(INavigateable closed) => TryFire();

    /// <summary>
    /// The argument isn't needed, because TryFire reads uiEvents.IsBlocked itself.
    /// </summary>
    private void LookAgain(bool isInteractable) => TryFire();
}
