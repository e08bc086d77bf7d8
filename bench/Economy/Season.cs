using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Bench.Economy;

/// <summary>What the calendar brings to somebody for whom everything is open: what is announced at each start, and how far she gets.</summary>
internal sealed class Season
{
    private static readonly EventType[] announcing = [EventType.AppLoad, EventType.PostAppLoad];

    private static readonly TimeSpan betweenLooks = TimeSpan.FromMinutes(5);

    private readonly Dictionary<string, TimeSpan?> runs = [];
    private DateTimeOffset nextLook;

    /// <summary>For each time that the game was opened, how many popups came by themselves.</summary>
    public List<int> Starts { get; } = [];

    /// <summary>By the ids of events' runs, how long before the end she had all of it. Nothing where she never had.</summary>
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

    /// <summary>The picnic goes on for ever, on gold.</summary>
    private static bool IsDone(TimedEvent known, PlayerSession player) =>
        known is Picnic picnic ? picnic.Find(player)?.Progress.Board.IsGolden == true : !known.GivesCurrency(player);
}
