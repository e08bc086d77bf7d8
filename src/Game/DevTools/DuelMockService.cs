/*
 * Keeps one simulated duel event in static state: the progress, the start and end of its phase,
 * and settings that tools can change between calls. CreateDuelLiveops writes the event as JSON
 * into the caller's dictionary. The request methods hand their change to Answer, which settles the
 * progress by the clock, applies the change and describes the result. DuelRules decides how duels
 * run and is built from the current settings whenever it is needed. The Set, Skip and Reset
 * methods change the same progress directly, so the next answer shows their effect.
 */
using Kestrane.Rules;
using static Kestrane.Currencies;

namespace Kestrane.Tolvik;

/// <summary>
/// Simulates the server's side of duels, for tools that have no server. Duels follow the real rules, but the answers are simpler. The game itself
/// only asks whether it is on.
/// </summary>
public static class DuelMockService
{
    public const string DUEL_EVENT_NAME = "Duel", EVENT_ID = "duel_mock_event_01";
    private const string CONFIG_ID = "C.duel_mock_01", PHASE_COMPLETED_TRIGGER = "EventPhaseCompleted",
        TUTORIAL_COMPLETED_SAVE_KEY = "DuelTutorialCompleted";
    /// <summary>
    /// The first phase lasts 100 minutes from the first use of this class. Each phase that Begin
    /// starts lasts 10.
    /// </summary>
    private const int TASKS = 3, FIRST_MINUTES = 100, NEXT_MINUTES = 10;

    private static readonly string[] names = ["Ada", "Bruno", "Clara", "Dario", "Elif"];
    private static readonly string[] avatars =
        ["Avatars/Deer_B_Small", "Avatars/Deer A_Small", "Avatars/Bear_B_Small", "Avatars/Bear_A_Small", "Avatars/Pig_B_Small"];

    /// <summary>
    /// Describe sends these addresses with an empty image_url, so the address alone tells where a
    /// picture is.
    /// </summary>
    private static readonly (string Id, string Address)[] images =
    [
        ("duel_logo", "DuelEvent/Default/Logo"), ("entry_popup", "DuelEvent/Default/Entry"),
        ("info_popup_streak", "DuelEvent/Default/InfoStreak"), ("info_popup_non_streak", "DuelEvent/Default/InfoNonStreak"),
        ("arena_background", "DuelEvent/Default/ArenaBg"), ("matchmaking_background", "DuelEvent/Default/MatchmakingBg"),
        ("badge", "DuelEvent/Default/Badge"), ("streak_restore_popup", "DuelEvent/Default/StreakRestore"),
        (COINS, "DailyMissions/default/mission_coins_pillar"), ("attack", "Assets/Client_Feature/Slot/Slot_Sprites/Attack.png"),
        ("build", "DailyMissions/default/mission_item"),
    ];

    private static readonly DuelProgress progress = new();
    /// <summary>
    /// Initializers run from top to bottom, so Clock is still null here and the system's time is
    /// read instead. A Clock that is set later affects these two times only through Begin.
    /// </summary>
    private static DateTimeOffset eventStart = TimeProvider.System.GetUtcNow(), eventEnd = eventStart.AddMinutes(FIRST_MINUTES);

    /// <summary>
    /// When false, no duel event is added to the running events. When true, the server isn't told that duels were explained.
    /// </summary>
    public static bool MocksActive { get; set; }
    /// <summary>
    /// Any text other than STREAK_VARIANT gives duels without a streak.
    /// </summary>
    public static string Variant { get; set; } = DuelEvent.STREAK_VARIANT;
    /// <summary>
    /// Also the number of steps and the upper limit of SetWins. It must not be negative, or
    /// MakeSteps and SetWins throw.
    /// </summary>
    public static int TargetWins { get; set; } = 5;
    public static int DuelDurationSeconds { get; set; } = 100;
    public static bool RestEnabled { get; set; } = true;
    public static int LevelLock { get; set; } = 50;
    public static int LevelAvailable { get; set; } = 50;

    /// <summary>Stores what must survive a restart. When null, nothing is stored.</summary>
    public static Preferences? Preferences { get; set; }

    /// <summary>
    /// Without Preferences this reads as false, and setting it does nothing.
    /// </summary>
    public static bool TutorialCompleted
    {
        get => Preferences?.GetInt(TUTORIAL_COMPLETED_SAVE_KEY, 0) == 1;
        set => Preferences?.SetInt(TUTORIAL_COMPLETED_SAVE_KEY, value ? 1 : 0);
    }

    public static bool TriggerEntryPopup { get; set; } = true;

    /// <summary>The outcome with which the next request finds the running duel ended.</summary>
    public static string? ForcedNextOutcome { get; set; }
    public static int ChainTotal { get; set; } = 3;
    public static TimeProvider Clock { get; set; } = TimeProvider.System;
    /// <summary>
    /// The fixed seed repeats the same draws in each run, as long as the calls come in the same
    /// order.
    /// </summary>
    public static Random Luck { get; set; } = new(1);

    private static DateTimeOffset Now => Clock.GetUtcNow();

    /// <summary>
    /// Built at each reading, so that changed settings count from the next request on.
    /// </summary>
    private static DuelRules Rules => new(
        new DuelTerms(TargetWins, DuelDurationSeconds, Variant == DuelEvent.STREAK_VARIANT, RestEnabled, MakeSteps()), Luck, FindOpponent);

    /// <summary>Adds the duel event to the events that a game has asked for.</summary>
    public static void CreateDuelLiveops(Dictionary<string, UserLiveopEvent> events, string[]? includeList, string trigger)
    {
        // A missing list counts as not asking for the duel.
        if (!MocksActive || includeList?.Contains(DUEL_EVENT_NAME) != true)
            return;
        // Must come before the event is written, so that the event already describes the next
        // phase. In the last phase nothing moves, and the same phase is written again.
        if (trigger == PHASE_COMPLETED_TRIGGER)
            SkipChainIteration();

        // Replaces an event that is already there. In phase 2 the id is "Duel_2", and the tutorial
        // counts as completed whatever is stored.
        events[DUEL_EVENT_NAME] = new UserLiveopEvent
        {
            id = $"{DUEL_EVENT_NAME}_{progress.Phase}",
            status = 1,
            server_time = Dates.WriteServerDate(Now),
            is_consecutive = true,
            chain_index = progress.Phase,
            chain_total = ChainTotal,
            active_event = Json.Write(Describe()),
            custom_data = Json.Write(new DuelCustomData { tutorial_completed = TutorialCompleted || progress.Phase > 1 }),
        };
    }

    /// <summary>
    /// Changes nothing itself, but Answer still settles the progress and can use up a forced
    /// outcome.
    /// </summary>
    public static DuelStateResponse GetDuelState() => Answer(_ => { });

    /// <exception cref="TolvikException">The player hasn't decided yet whether to restore the streak.</exception>
    public static DuelStateResponse StartDuel(string? resolvedDuelId) => Answer(rules =>
    {
        // Answer has settled the progress by now. That stays in effect although the caller gets an
        // exception instead of an answer.
        if (progress.IsOfferOpen)
            throw new TolvikException("streak restore offer pending", TolvikErrorCode.FailedPrecondition);

        rules.Start(progress, resolvedDuelId, Now, eventEnd);
    });

    public static DuelStateResponse AcknowledgeDuelResult() => Answer(rules => rules.Acknowledge(progress));

    public static DuelStateResponse RestoreDuelStreak() => Answer(_ => DuelRules.Restore(progress));

    public static DuelStateResponse DeclineRestoreDuelStreak() => Answer(_ => DuelRules.Decline(progress));

    /// <summary>The player's score never goes down.</summary>
    public static void ReportPlayerProgress(long score) => SetPlayerProgress(Math.Max(score, progress.Duel?.player_progress ?? 0));

    /// <summary>
    /// Can also lower the score, unlike ReportPlayerProgress. For a task with an effort of 1000,
    /// 1500 is stored as 1000 and -5 as 0.
    /// </summary>
    public static void SetPlayerProgress(long done)
    {
        if (progress.IsActive())
            progress.Duel!.player_progress = Math.Clamp(done, 0, progress.Duel.task!.effort);
    }

    /// <summary>
    /// Negative seconds count as 0, so the duel's time is up at once. The end of the event stays as
    /// it is.
    /// </summary>
    public static void SetDuelTimeRemaining(int seconds)
    {
        if (progress.IsActive())
            progress.Duel!.end_time = Dates.WriteServerDate(Now.AddSeconds(Math.Max(0, seconds)));
    }

    public static void SetWins(int value) => progress.Wins = Math.Clamp(value, 0, TargetWins);

    public static void SetDuelState(string state)
    {
        Rules.Force(progress, state, Now, eventEnd);
        NameDuel();
    }

    public static void SkipChainIteration()
    {
        // With a ChainTotal of 3, phase 2 becomes 3, and further calls change nothing.
        if (progress.Phase < ChainTotal)
            Begin(progress.Phase + 1);
    }

    /// <summary>
    /// Starts the same phase again with a new period of 10 minutes. The settings and the stored
    /// tutorial flag stay.
    /// </summary>
    public static void ResetSimulation() => Begin(progress.Phase);

    private static void Begin(int phase)
    {
        // A forced outcome is dropped too, or it would end a duel of the new phase.
        DuelRules.Begin(progress, phase);
        (eventStart, eventEnd, ForcedNextOutcome) = (Now, Now.AddMinutes(NEXT_MINUTES), null);
    }

    private static DuelStateResponse Answer(Action<DuelRules> change)
    {
        DuelRules rules = Rules;
        // Without a running duel the outcome is kept for a later request. It is cleared when used,
        // so it ends just one duel.
        if (ForcedNextOutcome is { Length: > 0 } outcome && progress.IsActive())
        {
            ForcedNextOutcome = null;
            rules.Finish(progress, outcome, Now);
        }

        // Settled first, so that the change meets the progress as it stands now and not as the
        // last request left it.
        rules.Settle(progress, Now);
        change(rules);
        // Named only after the change, because starting a duel can bring a new one.
        NameDuel();
        // From the end of the event on, the answer is closed but still carries the counts. The
        // change above has been applied all the same.
        if (Now >= eventEnd)
            return new() { event_id = "", status = DuelStatus.CLOSED, next_action = "", wins = progress.Wins, duels_played = progress.DuelsPlayed };

        DuelStateResponse answer = rules.Describe(progress, EVENT_ID, Now, eventEnd);
        // While the offer is open the task is withheld, and the answer doesn't ask for a rest
        // either.
        if (progress.IsOfferOpen)
            answer.next_task = null;
        else if (answer.status == DuelStatus.BETWEEN_DUELS && RestEnabled)
            answer.next_action = DuelNextAction.REST;
        return answer;
    }

    /// <summary>
    /// The id depends only on the number of duels played, so a duel keeps it across requests while
    /// that number stays.
    /// </summary>
    private static void NameDuel() => progress.Duel?.id = $"duel_mock_{progress.DuelsPlayed}";

    private static object Describe() => new
    {
        schedule = new
        {
            id = EVENT_ID,
            start_time = Dates.WriteServerDate(eventStart),
            end_time = Dates.WriteServerDate(eventEnd),
            client_end_time = Dates.WriteServerDate(eventEnd),
            art_bundle_id = "duel_mock_art",
            configuration_id = CONFIG_ID,
        },
        config = new DuelConfig
        {
            id = CONFIG_ID,
            title = DUEL_EVENT_NAME,
            variant = Variant,
            target_wins = TargetWins,
            duel_duration_seconds = DuelDurationSeconds,
            rest_enabled = RestEnabled,
            starting_level_lock = LevelLock,
            starting_level_available = LevelAvailable,
            vcmultipliers_id = "duel_multiplier",
            steps = MakeSteps(),
            grand_prize = new BundleSet { prize_bundle = Prize(GEMS, 50), backup_prize_bundle = Prize(COINS, 1_000_000) },
            trigger_entry_popup = TriggerEntryPopup,
            entry_popup_show_grand_prize = true,
        },
        art = new EventArt
        {
            id = "duel_mock_art",
            images = [.. images.Select(
                image => new Dictionary<string, object?> { ["id"] = image.Id, ["image_url"] = "", ["image_address"] = image.Address })],
        },
    };

    /// <summary>
    /// Both the rules and the event's description call this, so the ids must depend on the numbers
    /// alone for their tasks to match. Five wins give step_1 to step_5 with three tasks each.
    /// </summary>
    private static List<DuelStep> MakeSteps() => [.. Enumerable.Range(1, TargetWins).Select(step => new DuelStep
    {
        id = $"step_{step}",
        order = step,
        task_pool = [.. Enumerable.Range(1, TASKS).Select(task => MakeTask(step, task))],
    })];

    private static DuelTaskMission MakeTask(int step, int order)
    {
        // Tasks 1 and 2 are bets with an effort of 1000, and task 3 is building with an effort of
        // 2.
        PlayerActionType type = order < TASKS ? PlayerActionType.BET : PlayerActionType.BUILD;
        return new()
        {
            id = $"task_{step}_{order}",
            order = order,
            mission_type = type,
            effort = type == PlayerActionType.BET ? 1000 : 2,
            description = type.ToString(),
            prize_bundle = order switch { 1 => Prize(STEPS, 150), 2 => Prize(COINS, 250), _ => Prize(GEMS, 50) },
            backup_prize_bundle = Prize(COINS, 50_000),
        };
    }

    private static PrizeBundle Prize(string code, uint amount) => new() { bundle_id = "", virtual_currencies = new() { [code] = amount } };

    /// <summary>
    /// Name and picture are drawn separately, in this order. The id doesn't come from Luck, so it
    /// differs even when the draws repeat.
    /// </summary>
    private static DuelParticipantDto FindOpponent() => new()
    {
        id = Guid.NewGuid().ToString("N"),
        display_name = Luck.GetItems(names, 1)[0],
        avatar_url = Luck.GetItems(avatars, 1)[0],
    };
}
