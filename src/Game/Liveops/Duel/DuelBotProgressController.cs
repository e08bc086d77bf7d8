using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>Lets the rival build along with the duel's clock, without asking the server.</summary>
public sealed class DuelBotProgressController
{
    private static readonly DuelBotProgressState start = new(0, false, DateTime.MinValue);

    private IReadOnlyList<DuelBotProgressState> states = [];
    private Timer? timer;

    /// <summary>The number of states that have been reached.</summary>
    private int reached;

    public event Action? ProgressChanged;

    public long CurrentProgress => Current.CurrentProgress;
    public bool PresserPointReached => Current.PresserPointReached;
    private DuelBotProgressState Current => reached > 0 ? states[reached - 1] : start;

    /// <param name="timer">Counts the duel down; null for a duel that is over.</param>
    public void SetDuel(ActiveDuelData? data, Timer? timer, DateTime nowUtc)
    {
        Reset();
        if (data == null)
            return;

        states = data.BotProgressStates;
        reached = 1 + states.ToList().FindLastIndex(state => state.ActiveAt <= nowUtc);
        this.timer = timer;
        if (timer == null)
            return;

        timer.OnCheckpointReached += OnCheckpointReached;
        timer.OnTimerFinish.Add(StopTimer);
        TryScheduleNextCheckpoint(nowUtc);
    }

    /// <summary>Stops the rival where they were when the duel was decided.</summary>
    public void DuelEnd(ActiveDuelData? data) => SetDuel(data, timer: null, data?.GetOutcomeTime() ?? default);

    public void Reset()
    {
        StopTimer();
        (timer, states, reached) = (null, [], 0);
    }

    private void TryScheduleNextCheckpoint(DateTime fromUtc)
    {
        if (reached < states.Count)
            timer?.SetCheckpoint((int)Math.Max(0, (states[reached].ActiveAt - fromUtc).TotalSeconds));
    }

    private void OnCheckpointReached()
    {
        if (reached >= states.Count)
            return;

        reached++;

        // Counted from the time of the state, so that delays don't add up.
        TryScheduleNextCheckpoint(Current.ActiveAt);
        ProgressChanged.Raise();
    }

    private void StopTimer()
    {
        if (timer == null)
            return;

        timer.OnCheckpointReached -= OnCheckpointReached;
        timer.OnTimerFinish.Remove(StopTimer);
    }
}
