using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Players duel with neighbours: who fulfils the task first wins. The player's side grows with their usual play. Enough wins bring a grand
/// prize, once in each phase of a run.
/// </summary>
internal sealed class Duel(EventFrame frame, EventPrizes prizes, Neighbours neighbours, MissionCheck missions, Every<IContest> contests)
    : TimedEvent(frame, "Duel", CONTENT), IActionListener, IItemReceiver, IContest
{
    /// <summary>The class of the item that saves a streak.</summary>
    internal const string SAVED_STREAK = "DuelSaveYourStreak";
    private const string CONTENT = "duel/duels";
    private const int LEVELS_AWAY = 3;

    /// <summary>The result is settled this long before the duel's end, because the game counts whole seconds and may ask a moment early.</summary>
    private static readonly TimeSpan early = TimeSpan.FromSeconds(2);

    /// <summary>How long the result is kept for a player who hasn't seen it.</summary>
    private static readonly TimeSpan late = TimeSpan.FromDays(365);

    public override string[] ItemClasses => [SAVED_STREAK];

    /// <summary>The game has pictures of its own for the badge and the panel.</summary>
    public override bool NeedsArt => false;

    internal DuelConfig Config { get; } = DuelConfig.Read(frame.Content.Read(CONTENT)["config"], missions);

    [Procedure("GetDuelState")]
    public DuelStateResponse GetState(PlayerSession player) => Change(player, (_, _) => { });

    [Procedure("StartDuel")]
    public DuelStateResponse Start(PlayerSession player, StartRequest request) => Change(player, (progress, run) =>
        RulesFor(player, progress).Start(progress, request.ResolvedDuelId, Frame.Now, run.End));

    /// <summary>Ends the duel whose result the player has seen, and pays the grand prize after the last win.</summary>
    [Procedure("AcknowledgeDuelResult")]
    public DuelStateResponse Acknowledge(PlayerSession player)
    {
        BundleSet? grandPrize = null;
        DuelStateResponse state = Change(player, (progress, _) =>
        {
            if (RulesFor(player, progress).Acknowledge(progress))
                grandPrize = Config.Grand_Prizes[CountPhase(progress) - 1];
        });
        if (grandPrize != null)
            prizes.Pay(player, grandPrize, Config.VcMultipliers_Id);
        return state;
    }

    /// <summary>Undoes a loss, if the player has paid for that.</summary>
    [Procedure("RestoreDuelStreak")]
    public DuelStateResponse Restore(PlayerSession player) => Change(player, (progress, _) =>
    {
        if (progress.IsRestoreBought)
            DuelRules.Restore(progress);
    });

    /// <summary>Ends the streak, unless the player has paid to save it. The game may not know of the payment.</summary>
    [Procedure("DeclineRestoreDuelStreak")]
    public DuelStateResponse Decline(PlayerSession player) => Change(player, (progress, _) =>
    {
        if (progress.IsRestoreBought)
            DuelRules.Restore(progress);
        else
            DuelRules.Decline(progress);
    });

    [Procedure("CompleteDuelRest")]
    public DuelStateResponse CompleteRest(PlayerSession player) => Change(player, (progress, _) => progress.HasRested = !progress.IsActive());

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action.Counted.Length == 0 || Counting(player) is not { } run
            || Read<DuelProgress>(player, run) is not { } progress || !progress.IsActive())
            return;

        DuelRules rules = RulesFor(player, progress);
        rules.Settle(progress, Frame.Now);
        if (action.Counted.Count(counted => DuelRules.Count(progress, counted)) > 0)
            Settle(player, run, progress, Frame.Now);
    }

    /// <summary>Stores that the streak is saved. Without a streak to save, nothing happens, because the item may be part of any prize.</summary>
    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass == SAVED_STREAK)
            Change(player, (progress, _) => progress.IsRestoreBought |= progress.IsOfferOpen);
    }

    /// <summary>A streak can be saved as long as another whole duel fits into the event.</summary>
    public bool IsOfUse(PlayerSession player, CatalogItem item)
    {
        bool isOpen = item.ItemClass != SAVED_STREAK;
        if (!isOpen)
            Change(player, (progress, run) => isOpen = progress is { IsOfferOpen: true, IsRestoreBought: false }
                && Frame.Now.AddSeconds(Config.Duel_Duration_Seconds) <= run.End);
        return isOpen;
    }

    /// <summary>Applies a change and returns the new state. A change that isn't possible leaves the state as it is.</summary>
    internal DuelStateResponse Change(PlayerSession player, Action<DuelProgress, EventRun> change)
    {
        if (FindRun(player, Frame.Now) is not { } run)
            return new() { event_id = "", status = DuelStatus.CLOSED, next_action = "" };

        DuelProgress progress = Read<DuelProgress>(player, run) ?? new();
        Settle(player, run, progress, Frame.Now + early);
        change(progress, run);
        DuelStateResponse state = RulesFor(player, progress).Describe(progress, run.ConfigId, Frame.Now, run.End);
        Write(player, run, progress);
        return state;
    }

    internal DuelRules RulesFor(PlayerSession player, DuelProgress progress) => new(
        new DuelTerms(Config.Target_Wins, Config.Duel_Duration_Seconds, Config.Variant == "streak", Config.Rest_Enabled, Config.Steps)
        {
            StrongRivals = Config.Strong_Rivals ?? DuelTerms.UsualRivals,
            StrongFinish = Config.Strong_Finish,
            BeginsEasily = progress.Phase == 1,
        },
        player.Luck("duel"), () => FindOpponent(player));

    /// <summary>
    /// Whether the player has yet to see a result. Other contests wait for it, so the result of an event that is left out doesn't count: it
    /// can't be shown.
    /// </summary>
    public bool HasResult(PlayerSession player) =>
        !Frame.Content.IsLeftOut(File) && FindRun(player, Frame.Now) is { } run && Read<DuelProgress>(player, run)?.HasNews() == true;

    /// <summary>Returns the announced run. One that has ended is announced until the player has seen the result of their last duel.</summary>
    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now)
    {
        if (contests.Any(other => other != this && other.HasResult(player)))
            return null;

        return HasResult(player) ? FindRun(player, now) : base.Announced(player, now);
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        PlayerSession player = pull.Player;
        DuelProgress progress = Read<DuelProgress>(player, run) ?? new();
        Settle(player, run, progress, pull.Now);

        // The next phase begins with whatever call comes first, because the game may have closed before it asked for it.
        bool isOver = RulesFor(player, progress).IsOver(progress);
        if (isOver && progress.Phase < Config.Grand_Prizes.Count)
        {
            (progress, isOver) = (new DuelProgress { Phase = progress.Phase + 1, UsualBet = progress.UsualBet }, false);
            Write(player, run, progress);
        }

        JsonObject configuration = entry.Configuration["config"]!.AsObject();
        configuration["grand_prize"] = configuration["grand_prizes"]![CountPhase(progress) - 1]!.DeepClone();
        foreach (string own in new[] { "grand_prizes", "strong_rivals", "strong_finish" })
            configuration.Remove(own);
        if (isOver)
            entry.Status = EventEntry.FINISHED;
        (entry.IsComplete, entry.IsConsecutive, entry.ChainIndex, entry.ChainTotal) = (false, true, CountPhase(progress), Config.Grand_Prizes.Count);
        entry.CustomData = TimedEvents.TutorialOf(player, Id);
        return true;
    }

    /// <summary>Returns the last phase if the content had more of them when the player got there.</summary>
    private int CountPhase(DuelProgress progress) => Math.Min(progress.Phase, Config.Grand_Prizes.Count);

    /// <summary>Settles the duel. A win is paid at once, so every balance that is read later includes it.</summary>
    private void Settle(PlayerSession player, EventRun run, DuelProgress progress, DateTimeOffset now)
    {
        bool isWon = RulesFor(player, progress).Settle(progress, now);
        Write(player, run, progress);
        if (isWon)
            prizes.Pay(player, progress.Duel!.task!, Config.VcMultipliers_Id);
    }

    /// <summary>Returns the run whose result the player hasn't seen; otherwise the present run, or the last one.</summary>
    private EventRun? FindRun(PlayerSession player, DateTimeOffset now)
    {
        EventRun? last = FindRemembered(player) is { } known
            ? Frame.Calendar.Within(now - late, now).LastOrDefault(run => run.ConfigId == known) : null;
        return last != null && Read<DuelProgress>(player, last)!.HasNews() ? last : Frame.Calendar.Find(player, Id, now) ?? last;
    }

    private DuelParticipantDto FindOpponent(PlayerSession player)
    {
        Neighbour[] near = [.. neighbours.Near(player.Level, LEVELS_AWAY)];
        Neighbour found = player.Luck("duel").GetItems(near.Length > 0 ? near : [.. neighbours.All], 1)[0];
        return new() { id = found.Id, display_name = found.NameFor(player), avatar_url = found.Avatar };
    }

    internal sealed record StartRequest([property: JsonPropertyName("resolved_duel_id")] string? ResolvedDuelId = null);
}
