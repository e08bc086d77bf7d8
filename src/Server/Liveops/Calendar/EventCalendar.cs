using System.Collections.Concurrent;
using System.Globalization;

namespace Kestrane.Server;

/// <summary>
/// Knows which timed events run at a moment, for all players or by a player's own clock. The plan depends on the date alone and repeats each
/// season, so it never runs out.
/// </summary>
internal sealed class EventCalendar(Content content)
{
    private const string FILE = "liveops/calendar", CLOCKS = "event_clock";

    /// <summary>The hour before the next event is kept for results.</summary>
    private static readonly TimeSpan RESULTS = TimeSpan.FromHours(1);

    private static readonly TimeSpan DAILY = TimeSpan.FromMinutes(24 * 60 - 1);

    /// <summary>
    /// How long an event that waits for a level is announced to run. The player won't get to its end: the real end is set when they reach the
    /// level.
    /// </summary>
    private const int WAITING_DAYS = 30;

    private readonly CalendarFile file = Read(content);

    /// <summary>Cached, because each turn of each player asks for the runs many times.</summary>
    private readonly ConcurrentDictionary<int, EventRun[]> seasons = new();

    /// <summary>All runs that are the same for all players.</summary>
    public IEnumerable<EventRun> Running(DateTimeOffset now) =>
        Within(now, now).Concat(file.Daily.Select(plan => Today(plan, now)).Where(run => now < run.End));

    /// <summary>All runs between two moments that are the same for all players, without the daily ones.</summary>
    public IEnumerable<EventRun> Within(DateTimeOffset from, DateTimeOffset to)
    {
        // A run may reach into the next season.
        int first = SeasonOf(from) - 1;
        return Enumerable.Range(first, SeasonOf(to) - first + 1)
            .SelectMany(season => seasons.GetOrAdd(season, _ => [.. file.Runs.SelectMany(plan => Runs(plan, season))]))
            .Where(run => run.Start <= to && from < run.End);
    }

    /// <summary>Where the plan has put an event that runs by the players' own clocks.</summary>
    public EventSlot SlotOf(string id) => file.Slots[file.Own.First(plan => plan.Id == id).Slot];

    /// <summary>Whether an event by the player's own clock is yet to come, or runs. Players past its level don't get it any more.</summary>
    public bool IsAhead(PlayerSession player, string id, DateTimeOffset now) => file.Own.Exists(plan => plan.Id == id)
        && (player.Level < SlotOf(id).Open || (Find(player, id, now) is { } run ? now < run.End : player.Level == SlotOf(id).Open));

    /// <summary>
    /// The event's present run for this player, whatever their level. A run by the player's own clock is also returned after its end.
    /// </summary>
    public EventRun? Find(PlayerSession player, string id, DateTimeOffset now) =>
        file.Own.Find(plan => plan.Id == id) is { } own
            ? player.Read<Clock>(CLOCKS, id) is { } clock ? Made(own, clock) : null
            : Running(now).FirstOrDefault(run => run.Id == id);

    /// <summary>The run that the player would come back to, should the machine's clock turn out to be wrong now.</summary>
    public EventRun? FindOther(PlayerSession player, string id) =>
        file.Own.Find(plan => plan.Id == id) is { } own && player.Read<Clock>(CLOCKS, id)?.Other is { } other ? Made(own, other) : null;

    /// <summary>Starts the player's own clock for an event, unless it has run already. Does nothing for events that run for all players.</summary>
    /// <param name="isNewVisit">Repeating events only start again on a new visit.</param>
    public void Begin(PlayerSession player, string id, DateTimeOffset now, bool isNewVisit)
    {
        if (file.Own.Find(plan => plan.Id == id) is not { } plan || file.Slots[plan.Slot] is var slot && player.Level < slot.Lock)
            return;

        Open(player, now);
        // An event that waits for a level is for players who reach it, not for those who are past it.
        Clock? clock = player.Read<Clock>(CLOCKS, id);
        if (isNewVisit && clock?.Other is { } other && other.Covers(now) && !clock.Covers(now))
        {
            player.Write(CLOCKS, id, other with { Other = clock with { Other = null } });
            return;
        }

        bool isDue = clock == null
            ? !plan.Waits || player.Level <= slot.Open
            : (now >= clock.End && (clock.IsWaiting || (plan.Repeats && isNewVisit))) || IsFarAhead(plan, clock, now);
        if (!isDue)
            return;

        now = now.AddTicks(-(now.Ticks % TimeSpan.TicksPerSecond));
        bool waits = plan.Waits && player.Level < slot.Open;
        Clock? ended = plan.Repeats && now >= clock?.End ? clock with { Other = null } : null;
        player.Write(CLOCKS, id, new Clock(now, now.AddDays(waits ? WAITING_DAYS : plan.Lasts), waits, ended));
    }

    /// <summary>Called when the player has reached a new level: starts the events that have waited for it.</summary>
    public void Open(PlayerSession player, DateTimeOffset now)
    {
        foreach (CalendarFile.OwnPlan plan in file.Own.Where(plan => plan.Waits && player.Level >= file.Slots[plan.Slot].Open))
        {
            if (player.Read<Clock>(CLOCKS, plan.Id) is { IsWaiting: true } clock)
                player.Write(CLOCKS, plan.Id, clock with { End = now.AddDays(plan.Lasts), IsWaiting = false });
        }
    }

    /// <summary>
    /// Whether the run ends later than any run can, because it was begun before the machine's clock was set back. A clock that is behind now
    /// looks the same, so only a large difference counts.
    /// </summary>
    private bool IsFarAhead(CalendarFile.OwnPlan plan, Clock clock, DateTimeOffset now) =>
        !IsBehind(now) && clock.End > now.AddDays(2 * (clock.IsWaiting ? WAITING_DAYS : plan.Lasts));

    /// <summary>A time before the plan's first day means that the machine's clock isn't set yet.</summary>
    public bool IsBehind(DateTimeOffset now) => now < file.Start;

    public int SeasonOf(DateTimeOffset now) => (int)Math.Floor((now - file.Start).TotalDays / file.Season);

    /// <exception cref="InvalidDataException">An event has no slot.</exception>
    private static CalendarFile Read(Content content)
    {
        CalendarFile file = content.Get<CalendarFile>(FILE);
        string[] slots = [.. file.Runs.Select(plan => plan.Slot), .. file.Daily.Select(plan => plan.Slot), .. file.Own.Select(plan => plan.Slot)];
        return Array.Find(slots, slot => !file.Slots.ContainsKey(slot)) is { } missing
            ? throw new InvalidDataException($"{FILE}.json: There is no slot \"{missing}\"")
            : file;
    }

    private IEnumerable<EventRun> Runs(CalendarFile.RunPlan plan, int season) => plan.Days.Select((day, index) =>
    {
        int turn = season * plan.Days.Count + index;
        string id = plan.Ids[(turn % plan.Ids.Count + plan.Ids.Count) % plan.Ids.Count];
        DateTimeOffset start = file.Start.AddDays(season * file.Season + day);
        DateTimeOffset end = start.AddDays(plan.Lasts) - RESULTS;
        return new EventRun(
            id, Named(id.ToLowerInvariant(), start), file.Slots[plan.Slot], season, start, end,
            plan.Active == 0 ? end : start.AddDays(plan.Active) - RESULTS);
    });

    private EventRun Today(CalendarFile.DailyPlan plan, DateTimeOffset now)
    {
        var start = new DateTimeOffset(now.UtcDateTime.Date, TimeSpan.Zero);
        return new EventRun(plan.Id, Named(plan.Kind, start), file.Slots[plan.Slot], SeasonOf(now), start, start + DAILY, start + DAILY);
    }

    private EventRun Made(CalendarFile.OwnPlan plan, Clock clock) => new(
        plan.Id, Named(plan.Id.ToLowerInvariant(), clock.Start), file.Slots[plan.Slot], SeasonOf(clock.Start), clock.Start, clock.End, clock.End);

    private static string Named(string kind, DateTimeOffset start) =>
        $"{kind}_{start.UtcDateTime.ToString("yyyyMMdd", CultureInfo.InvariantCulture)}";

    /// <param name="IsWaiting">The player hasn't reached its level yet.</param>
    /// <param name="Other">The player's previous run. It may have seemed over only because the machine's clock was ahead.</param>
    internal sealed record Clock(DateTimeOffset Start, DateTimeOffset End, bool IsWaiting, Clock? Other = null)
    {
        public bool Covers(DateTimeOffset now) => Start <= now && now < End;
    }
}
