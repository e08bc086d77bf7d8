using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>Lets the rival build along with the duel's clock. Nobody has to be asked how far they are.</summary>
public sealed class DuelBotProgressController
{
    private static readonly DuelBotProgressState start = new(0, false, DateTime.MinValue);

    private IReadOnlyList<DuelBotProgressState> states = [];
    private Timer? timer;

    /// <summary>How many of the states have been reached.</summary>
    private int reached;

    public event Action? ProgressChanged;

    public long CurrentProgress => Current.CurrentProgress;
    public bool PresserPointReached => Current.PresserPointReached;
    private DuelBotProgressState Current => reached > 0 ? states[reached - 1] : start;

    /// <param name="timer">Counts the duel down; nothing for one that is over.</param>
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

    /// <summary>The rival stays where they were when it was decided.</summary>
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

        // From the state's own time, so that what is late doesn't add up.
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
