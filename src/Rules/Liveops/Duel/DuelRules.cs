using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>The rules of duels. The server uses them, and so does the game when developers run it without a server.</summary>
public sealed class DuelRules(DuelTerms terms, Random random, Func<DuelParticipantDto> findOpponent)
{
    /// <summary>The time at which a weak rival would finish, as a fraction of the duel's time. It is above 1, so weak rivals never finish.</summary>
    private const double WEAK_FINISH = 1.2;

    /// <summary>
    /// The limit for the usual bet by which a task's effort is multiplied. With this bet, the hardest task takes less than three quarters
    /// of full energy, so that a player who starts a duel can also win it.
    /// </summary>
    private const int HIGHEST_USUAL_BET = 2;

    /// <summary>
    /// The rival's progress in percent, and the times at which strong and weak rivals reach it, as fractions of the duel's time. The times of
    /// strong rivals apply if they finish at <see cref="DuelTerms.USUAL_FINISH"/>.
    /// </summary>
    private static readonly int[] marks = [10, 40, 70, 93];
    private static readonly double[] strongTimes = [0.10, 0.35, 0.55, 0.82], weakTimes = [0.15, 0.45, 0.75, 0.92];

    /// <summary>Ends the duel if its time is over or a side has finished. Returns whether the player has won it just now.</summary>
    public bool Settle(DuelProgress progress, DateTimeOffset now)
    {
        if (!progress.IsActive())
            return false;

        DuelDto duel = progress.Duel!;
        DateTimeOffset end = Read(duel.end_time!), finish = Read(duel.bot!.finish_time!);
        string? outcome = duel.player_progress >= duel.task!.effort ? DuelOutcome.WON
            : finish < end && now >= finish ? DuelOutcome.LOST
            : now >= end ? DuelOutcome.TIMEOUT
            : null;
        if (outcome != null)
            Finish(progress, outcome, now);
        return outcome == DuelOutcome.WON;
    }

    public void Finish(DuelProgress progress, string outcome, DateTimeOffset now)
    {
        DuelDto duel = progress.Duel!;
        duel.outcome = outcome;
        if (outcome == DuelOutcome.WON)
        {
            (duel.player_completed_at, duel.player_progress) = (Dates.WriteServerDate(now), duel.task!.effort);
            progress.Wins++;
        }
        else
            progress.IsOfferOpen = terms.IsStreak && progress.Wins > 0;

        if (progress.Wins < terms.TargetWins)
            progress.NextOpponent = findOpponent();
    }

    /// <summary>Starts the next duel, unless the player has to decide or wait first.</summary>
    /// <param name="resolvedDuelId">The id of the last duel, so that a repeated call doesn't start another one.</param>
    public void Start(DuelProgress progress, string? resolvedDuelId, DateTimeOffset now, DateTimeOffset eventEnd)
    {
        if (progress.IsActive() || progress.IsOfferOpen || progress.Wins >= terms.TargetWins || now >= eventEnd
            || (resolvedDuelId ?? "") != (progress.Duel?.id ?? ""))
            return;

        DateTimeOffset end = now.AddSeconds(terms.DurationSeconds);
        if (end > eventEnd)
            end = eventEnd;
        DuelTaskMission task = FindNextTask(progress);
        progress.DuelsPlayed++;
        progress.Duel = new DuelDto
        {
            id = $"duel_{progress.Phase}_{progress.DuelsPlayed}",
            step_id = FindStep(progress).id,
            task = task,
            end_time = Dates.WriteServerDate(end),
            player_completed_at = "",
            bot = MakeBot(progress, now, end),
            outcome = "",
        };
        (progress.NextOpponent, progress.HasRested, progress.TurnsOfDuel) = (null, false, 0);
    }

    /// <summary>Counts a player's action for the duel. Returns false if it doesn't count for the task.</summary>
    public static bool Count(DuelProgress progress, PlayerActionData action)
    {
        if (!progress.IsActive() || !MissionDefinitionFactory.Create(progress.Duel!.task!, _ => { }).IsMatchingPlayerAction(action))
            return false;

        DuelDto duel = progress.Duel;
        duel.player_progress = Math.Min(duel.task!.effort, duel.player_progress + action.Amount);
        if (action.Type == PlayerActionType.BET)
        {
            progress.TurnsOfDuel++;
            progress.UsualBet = (int)Math.Clamp(duel.player_progress / progress.TurnsOfDuel, 1, HIGHEST_USUAL_BET);
        }
        return true;
    }

    /// <summary>Stores that the player has seen the result. Returns true if the phase is complete.</summary>
    public bool Acknowledge(DuelProgress progress)
    {
        if (progress.IsActive() || progress.Duel is not { acknowledged: false } duel)
            return false;

        duel.acknowledged = true;
        return progress.Wins >= terms.TargetWins;
    }

    public static void Restore(DuelProgress progress) => EndOffer(progress);

    /// <summary>Ends the streak, because the player doesn't pay to save it.</summary>
    public static void Decline(DuelProgress progress)
    {
        if (!progress.IsOfferOpen)
            return;

        EndOffer(progress);
        progress.Wins = 0;
    }

    public bool IsOver(DuelProgress progress) => progress is { Wins: var wins, Duel.acknowledged: true } && wins >= terms.TargetWins;

    /// <summary>The duel as the game reads it. After the event's end, only a result that the player hasn't seen is reported.</summary>
    public DuelStateResponse Describe(DuelProgress progress, string eventId, DateTimeOffset now, DateTimeOffset eventEnd)
    {
        if (now >= eventEnd && !progress.HasNews())
            return new() { event_id = "", status = DuelStatus.CLOSED, next_action = "", wins = progress.Wins, duels_played = progress.DuelsPlayed };

        string status = progress.Wins >= terms.TargetWins ? DuelStatus.COMPLETE
            : progress.IsActive() ? DuelStatus.ACTIVE
            : DuelStatus.BETWEEN_DUELS;
        bool isBetween = status == DuelStatus.BETWEEN_DUELS;
        if (isBetween)
            progress.NextOpponent ??= findOpponent();
        return new()
        {
            event_id = eventId,
            status = status,
            next_action = isBetween ? FindNextAction(progress) : "",
            wins = progress.Wins,
            duels_played = progress.DuelsPlayed,
            duel = progress.Duel,
            next_opponent = isBetween ? progress.NextOpponent : null,
            next_task = isBetween ? FindNextTask(progress) : null,
        };
    }

    public static void Begin(DuelProgress progress, int phase)
    {
        (progress.Phase, progress.Wins, progress.DuelsPlayed) = (phase, 0, 0);
        (progress.Duel, progress.NextOpponent) = (null, null);
        (progress.IsOfferOpen, progress.IsRestoreBought, progress.HasRested) = (false, false, false);
    }

    /// <summary>Puts the player into one of the states of <see cref="DuelStatus"/>, for developers.</summary>
    public void Force(DuelProgress progress, string status, DateTimeOffset now, DateTimeOffset eventEnd)
    {
        progress.IsOfferOpen = false;
        if (status == DuelStatus.COMPLETE)
            (progress.Duel, progress.Wins) = (null, terms.TargetWins);
        else if (status is DuelStatus.BETWEEN_DUELS or DuelStatus.ACTIVE or DuelStatus.PENDING_RESULT)
        {
            (progress.Duel, progress.Wins) = (null, Math.Min(progress.Wins, terms.TargetWins - 1));
            if (status != DuelStatus.BETWEEN_DUELS)
                Start(progress, null, now, eventEnd);
            if (status == DuelStatus.PENDING_RESULT && progress.IsActive())
                Finish(progress, DuelOutcome.LOST, now);
            progress.IsOfferOpen = false;
        }
    }

    private static DateTimeOffset Read(string time) => Dates.ReadServerDate(time);

    private static void EndOffer(DuelProgress progress)
    {
        if (!progress.IsOfferOpen)
            return;

        (progress.IsOfferOpen, progress.IsRestoreBought) = (false, false);
        progress.Duel!.acknowledged = true;
    }

    private string FindNextAction(DuelProgress progress) =>
        progress.IsOfferOpen ? progress.IsRestoreBought ? DuelNextAction.RESTORE_STREAK_APPLY : DuelNextAction.RESTORE_STREAK
        : terms.HasRest && progress is { Duel: not null, HasRested: false } ? DuelNextAction.REST
        : DuelNextAction.START_DUEL;

    private DuelStep FindStep(DuelProgress progress) => terms.Steps[Math.Min(progress.Wins, terms.Steps.Count - 1)];

    /// <summary>Returns the next task. The effort of tasks that count bets is multiplied by the player's usual bet.</summary>
    private DuelTaskMission FindNextTask(DuelProgress progress)
    {
        List<DuelTaskMission> pool = FindStep(progress).task_pool;
        DuelTaskMission task = pool[(progress.DuelsPlayed + 1) % pool.Count];
        long effort = task.mission_type == PlayerActionType.BET ? task.effort * Math.Min(progress.UsualBet, HIGHEST_USUAL_BET) : task.effort;
        return new()
        {
            id = task.id,
            order = task.order,
            effort = effort,
            rarity = task.rarity,
            target_vc = task.target_vc,
            mission_type = task.mission_type,
            description = string.Format(CultureInfo.InvariantCulture, task.description ?? "", effort),
            prize_bundle = task.prize_bundle,
            backup_prize_bundle = task.backup_prize_bundle,
        };
    }

    private DuelBotDto MakeBot(DuelProgress progress, DateTimeOffset start, DateTimeOffset end)
    {
        double chance = terms.BeginsEasily && progress.DuelsPlayed == 1
            ? 0d : terms.StrongRivals[Math.Min(progress.Wins, terms.StrongRivals.Count - 1)];
        bool isStrong = random.NextDouble() < chance;
        double seconds = (end - start).TotalSeconds;

        // If strong rivals finish earlier than usual, they reach each progress earlier, too.
        double pace = isStrong ? terms.StrongFinish / DuelTerms.USUAL_FINISH : 1d;
        return new()
        {
            opponent = progress.NextOpponent ?? findOpponent(),
            finish_time = Dates.WriteServerDate(start.AddSeconds(seconds * (isStrong ? terms.StrongFinish : WEAK_FINISH))),
            progress_states = [.. marks.Zip(isStrong ? strongTimes : weakTimes, (mark, time) => new DuelBotProgressStateDto
            {
                at_time = Dates.WriteServerDate(start.AddSeconds(seconds * time * pace)), progress = mark, pressure_point = mark == marks[^1],
            })],
        };
    }
}
