using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>
/// Finds the timed events that run at a moment, either for all players or by a player's own calendar. The plan depends only on the date and
/// repeats each season, so it never runs out.
/// </summary>
internal sealed class EventCalendar(Content content)
{
    private const string FILE = "liveops/calendar", CLOCKS = "event_clock";

    /// <summary>Events end this long before the next one, so that players can see the results.</summary>
    private static readonly TimeSpan results = TimeSpan.FromHours(1);

    private static readonly TimeSpan daily = TimeSpan.FromMinutes(24 * 60 - 1);

    /// <summary>
    /// The announced length of an event that waits for a level. The player never sees its end: the real one is set when they reach the level.
    /// </summary>
    private const int WAITING_DAYS = 30;

    /// <summary>The seasons after which events that take turns have all met.</summary>
    private const int TURNS = 12;

    /// <summary>With this many, a machine can start several times with a wrong clock, each time another one.</summary>
    public const int RUNS_KEPT = 4;

    private readonly CalendarFile file = Read(content);

    /// <summary>Cached, because each turn of each player asks for the runs many times.</summary>
    private readonly ConcurrentDictionary<int, EventRun[]> seasons = new();

    /// <summary>The lengths of events by the player's own calendar that their own content chooses.</summary>
    private readonly ConcurrentDictionary<string, TimeSpan> lengths = new();

    public IReadOnlyDictionary<string, EventSlot> Slots => file.Slots;

    /// <summary>The ids of all events in the calendar.</summary>
    public IEnumerable<string> Ids =>
        file.Runs.SelectMany(plan => plan.Ids).Concat(file.Daily.Select(plan => plan.Id)).Concat(file.Own.Select(plan => plan.Id)).Distinct();

    /// <summary>Returns all present runs that are the same for all players.</summary>
    public IEnumerable<EventRun> Running(DateTimeOffset now) =>
        Within(now, now).Concat(file.Daily.Select(plan => Today(plan, now)).Where(run => now < run.End));

    /// <summary>Returns all runs between two moments that are the same for all players, except the daily ones.</summary>
    public IEnumerable<EventRun> Within(DateTimeOffset from, DateTimeOffset to)
    {
        // A run may reach into the next season.
        int first = SeasonOf(from) - 1;
        return Enumerable.Range(first, SeasonOf(to) - first + 1)
            .SelectMany(season => seasons.GetOrAdd(season, _ => [.. file.Runs.SelectMany(plan => Runs(plan, season))]))
            .Where(run => run.Start <= to && from < run.End);
    }

    /// <summary>Finds runs that begin while another one of the same event still lasts, in whatever slot. Players would see only one.</summary>
    public IEnumerable<EventRun> FindMeeting() =>
        Within(file.Start, file.Start.AddDays(TURNS * file.Season)).GroupBy(run => run.Id)
        .Select(runs => runs.OrderBy(run => run.Start).ToArray())
        .SelectMany(runs => runs.Zip(runs.Skip(1)).Where(pair => pair.Second.Start < pair.First.End).Select(pair => pair.Second).Take(1));

    /// <summary>Returns the slot of an event that runs by the players' own calendars.</summary>
    public EventSlot SlotOf(string id) => file.Slots[file.Own.First(plan => plan.Id == id).Slot];

    /// <summary>Has an event by the players' own calendars last this long, whatever the calendar says.</summary>
    public void SetLength(string id, TimeSpan length) => lengths[id] = length;

    /// <summary>
    /// Whether an event by the player's own calendar is still to come, or runs. Players who have passed its level don't get it any more.
    /// </summary>
    public bool IsAhead(PlayerSession player, string id, DateTimeOffset now) => file.Own.Exists(plan => plan.Id == id)
        && (player.Level < SlotOf(id).Open || (Find(player, id, now) is { } run ? now < run.End : player.Level == SlotOf(id).Open));

    /// <summary>
    /// Returns the event's present run for this player, whatever their level. A run by the player's own calendar is also returned after its
    /// end.
    /// </summary>
    public EventRun? Find(PlayerSession player, string id, DateTimeOffset now) =>
        file.Own.Find(plan => plan.Id == id) is { } own
            ? player.See<Clock>(CLOCKS, id) is { } clock ? Made(own, clock) : null
            : Running(now).FirstOrDefault(run => run.Id == id);

    /// <summary>Returns the player's last runs without the present one. One becomes the present one again if the machine's clock was wrong.</summary>
    public IEnumerable<EventRun> FindOthers(PlayerSession player, string id) =>
        file.Own.Find(plan => plan.Id == id) is { } own && player.See<Clock>(CLOCKS, id) is { } clock
            ? clock.All.Skip(1).Select(other => Made(own, other)) : [];

    /// <summary>Starts the event for this player, unless it has run already. Does nothing for events that run for all players.</summary>
    /// <param name="isNewVisit">Whether the player has just come back. Repeating events only start again then.</param>
    public void Begin(PlayerSession player, string id, DateTimeOffset now, bool isNewVisit)
    {
        if (file.Own.Find(plan => plan.Id == id) is not { } plan || file.Slots[plan.Slot] is var slot && player.Level < slot.Lock)
            return;

        Open(player, now);
        // Events that wait for a level only start for players who reach it, not for those who are past it.
        Clock? clock = player.See<Clock>(CLOCKS, id);
        if (isNewVisit && clock?.Covers(now) == false && FindRight(plan, clock, now) is { } right)
        {
            player.Write(CLOCKS, id, Clock.Join(clock.All.Except([right]).Prepend(right)));
            return;
        }

        bool isDue = clock == null
            ? !plan.Waits || player.Level <= slot.Open
            : (now >= clock.End && (clock.IsWaiting || (plan.Repeats && isNewVisit))) || IsFarAhead(plan, clock, now);
        if (!isDue)
            return;

        now = now.AddTicks(-(now.Ticks % TimeSpan.TicksPerSecond));
        bool waits = plan.Waits && player.Level < slot.Open;
        IEnumerable<Clock> others = clock?.All ?? [];
        player.Write(CLOCKS, id, Clock.Join(others.Prepend(new Clock(now, now + (waits ? TimeSpan.FromDays(WAITING_DAYS) : LengthOf(plan)), waits))));
    }

    /// <summary>Starts the events that have waited for the player's new level.</summary>
    public void Open(PlayerSession player, DateTimeOffset now)
    {
        foreach (CalendarFile.OwnPlan plan in file.Own.Where(plan => plan.Waits && player.Level >= file.Slots[plan.Slot].Open))
        {
            if (player.See<Clock>(CLOCKS, plan.Id) is { IsWaiting: true } clock)
                player.Write(CLOCKS, plan.Id, clock with { End = now + LengthOf(plan), IsWaiting = false });
        }
    }

    /// <summary>
    /// Returns the run to which the player goes back, because the present one is of a wrong clock; null if there is none. After a clock that was
    /// far ahead, one may follow that is only somewhat behind. A new run would then go on when it is right.
    /// </summary>
    private Clock? FindRight(CalendarFile.OwnPlan plan, Clock present, DateTimeOffset now)
    {
        Clock[] possible = [.. present.All.Where(other => now < other.End && !IsFarAhead(plan, other, now))];
        return Array.Find(possible, other => other.Covers(now)) ?? (IsFarAhead(plan, present, now) ? possible.FirstOrDefault() : null);
    }

    /// <summary>
    /// Whether the run ends later than one of its length can, because it began before the machine's clock was set back. If the clock is behind
    /// now, the run looks the same, so only a large difference counts. How long runs last in the calendar may have changed, and only matters for
    /// those that have waited for a level: they began before their time.
    /// </summary>
    private bool IsFarAhead(CalendarFile.OwnPlan plan, Clock clock, DateTimeOffset now) => !IsBehind(now)
        && clock.End > now.AddDays(2 * Math.Max(1, (plan.Waits && !clock.IsWaiting ? LengthOf(plan) : clock.End - clock.Start).TotalDays));

    /// <summary>How long the event lasts by the players' own calendars. Zero if these don't have it.</summary>
    public TimeSpan LengthOf(string id) => file.Own.Find(plan => plan.Id == id) is { } plan ? LengthOf(plan) : TimeSpan.Zero;

    private TimeSpan LengthOf(CalendarFile.OwnPlan plan) => lengths.GetValueOrDefault(plan.Id, TimeSpan.FromDays(plan.Lasts));

    /// <summary>Whether the machine's clock isn't set yet. It is then before the plan's first day.</summary>
    public bool IsBehind(DateTimeOffset now) => now < file.Start;

    public int SeasonOf(DateTimeOffset now) => (int)Math.Floor((now - file.Start).TotalDays / file.Season);

    /// <exception cref="InvalidDataException">It holds no plan, or a run that can't be.</exception>
    private static CalendarFile Read(Content content)
    {
        JsonObject written = content.Get<JsonObject>(FILE).DeepClone().AsObject();
        (JsonNode? runs, JsonNode? daily, JsonNode? own) = (written["runs"], written["daily"], written["own"]);
        foreach (string list in (string[])["runs", "daily", "own"])
            written[list] = new JsonArray();
        CalendarFile file = written.Deserialize<CalendarFile>(Json.Options)!;
        if (file.Season < 1)
            throw new InvalidDataException($"{FILE}.json: A season has at least one day");

        return file with
        {
            Runs = content.ReadSound<CalendarFile.RunPlan>($"{FILE}.json/runs", runs, plan => FindProblem(file, plan)),
            Daily = content.ReadSound<CalendarFile.DailyPlan>($"{FILE}.json/daily", daily, plan => FindProblem(file, plan.Slot)),
            Own = content.ReadSound<CalendarFile.OwnPlan>(
                $"{FILE}.json/own", own, plan => FindProblem(file, plan.Slot) ?? (plan.Lasts < 1 ? "It lasts at least one day" : null)),
        };
    }

    private static string? FindProblem(CalendarFile file, string slot) => file.Slots.ContainsKey(slot)
        ? null : $"There is no slot \"{slot}\"{Spelling.Suggest(slot, file.Slots.Keys)}";

    private static string? FindProblem(CalendarFile file, CalendarFile.RunPlan plan) => FindProblem(file, plan.Slot)
        ?? (plan.Ids.Count == 0 ? "It names no event"
            : plan.Lasts < 1 || plan.Lasts > file.Season ? "It lasts at least one day, and at most a season"
            : plan.Active < 0 || plan.Active > plan.Lasts ? "It can't be \"active\" for longer than it lasts"
            : plan.Days.Exists(day => day < 0 || day >= file.Season) ? $"The days of a season are 0 to {file.Season - 1}" : null);

    private IEnumerable<EventRun> Runs(CalendarFile.RunPlan plan, int season) => plan.Days.Select((day, index) =>
    {
        int turn = season * plan.Days.Count + index;
        string id = plan.Ids[(turn % plan.Ids.Count + plan.Ids.Count) % plan.Ids.Count];
        DateTimeOffset start = file.Start.AddDays(season * file.Season + day);
        DateTimeOffset end = start.AddDays(plan.Lasts) - results;
        return new EventRun(
            id, Named(id.ToLowerInvariant(), start), file.Slots[plan.Slot], season, start, end,
            plan.Active == 0 ? end : start.AddDays(plan.Active) - results);
    });

    private EventRun Today(CalendarFile.DailyPlan plan, DateTimeOffset now)
    {
        var start = new DateTimeOffset(now.UtcDateTime.Date, TimeSpan.Zero);
        return new EventRun(plan.Id, Named(plan.Kind, start), file.Slots[plan.Slot], SeasonOf(now), start, start + daily, start + daily);
    }

    private EventRun Made(CalendarFile.OwnPlan plan, Clock clock) => new(
        plan.Id, Named(plan.Id.ToLowerInvariant(), clock.Start), file.Slots[plan.Slot], SeasonOf(clock.Start), clock.Start, clock.End, clock.End);

    private static string Named(string kind, DateTimeOffset start) =>
        $"{kind}_{start.UtcDateTime.ToString("yyyyMMdd", CultureInfo.InvariantCulture)}";

    /// <param name="IsWaiting">Whether the event waits for the player to reach its level.</param>
    /// <param name="Other">The player's previous run. It may have seemed over only because the machine's clock was wrong.</param>
    internal sealed record Clock(DateTimeOffset Start, DateTimeOffset End, bool IsWaiting, Clock? Other = null)
    {
        /// <summary>This run and the ones before, the latest first.</summary>
        [JsonIgnore]
        public IEnumerable<Clock> All => Other == null ? [this] : Other.All.Prepend(this);

        public static Clock Join(IEnumerable<Clock> runs) =>
            runs.Take(RUNS_KEPT).Reverse().Aggregate((Clock?)null, (before, run) => run with { Other = before })!;

        public bool Covers(DateTimeOffset now) => Start <= now && now < End;
    }
}
