using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Bench.Economy;

/// <summary>
/// What the calendar brings to a player for whom every event is open: the popups at each start, and how far they get in each event.
/// </summary>
internal sealed class Season
{
    private static readonly EventType[] announcing = [EventType.AppLoad, EventType.PostAppLoad];

    private static readonly TimeSpan betweenLooks = TimeSpan.FromMinutes(5);

    private readonly Dictionary<string, TimeSpan?> runs = [];
    private DateTimeOffset nextLook;

    /// <summary>For each start of the game, the number of popups that opened by themselves.</summary>
    public List<int> Starts { get; } = [];

    /// <summary>For each run of an event, how long before its end the player had won everything; null if they never had.</summary>
    public IReadOnlyDictionary<string, TimeSpan?> Runs => runs;

    public static Season Play(Skill skill, int days, int level, int seed)
    {
        var season = new Season();
        using var player = new SimulatedPlayer(seed, skill, prepare: record => record.Level = level) { HasEqualBooks = false };
        player.OnStarted += season.Begin;
        player.OnActed += _ => season.Look(player);
        player.PlayUntil(player.Now.AddDays(days));
        return season;
    }

    private void Begin(Router router)
    {
        Starts.Add(0);
        router.popUps.OnTriggerPopup += (_, moment) =>
        {
            if (announcing.Contains(moment))
                Starts[^1]++;
        };
    }

    private void Look(SimulatedPlayer player)
    {
        if (player.Now < nextLook)
            return;

        nextLook = player.Now + betweenLooks;
        IReadOnlyCollection<TimedEvent> events = player.Server.Get<TimedEvents>().All;
        EventSlot adventures = player.Server.Get<EventCalendar>().Within(player.Now, player.Now.AddDays(28)).First(run => run.Id == "Trail").Slot;
        player.Server.Look(player.Player.GetPlayFabId(), record =>
        {
            foreach (TimedEvent known in events)
            {
                if (known.Open(record) is { } run && run.Slot == adventures && runs.GetValueOrDefault(run.ConfigId) == null)
                    runs[run.ConfigId] = IsDone(known, record) ? run.End - player.Now : null;
            }

            return true;
        });
    }

    /// <summary>The picnic and the rockets have no end. They count as done on the golden board, and with a full bar.</summary>
    private static bool IsDone(TimedEvent known, PlayerSession player) => known switch
    {
        Picnic picnic => picnic.Find(player)?.Progress.Board.IsGolden == true,
        Rockets rockets => rockets.PointsOf(player) >= rockets.Template["GaeBase"]!["missions"]![0]!["goal"]!.GetValue<int>(),
        _ => !known.GivesCurrency(player),
    };
}
