using System.Collections.Concurrent;
using System.Globalization;

namespace Kestrane.Server;

/// <summary>
/// Says which timed events run at a moment, for everybody or by a player's own clock. It follows from the date alone, so a game
/// that is started on any day of any year finds the same living week.
/// </summary>
internal sealed class EventCalendar(Content content)
{
    private const string FILE = "liveops/calendar", CLOCKS = "event_clock";

    /// <summary>The hour before the next event belongs to results.</summary>
    private static readonly TimeSpan RESULTS = TimeSpan.FromHours(1);

    private static readonly TimeSpan DAILY = TimeSpan.FromMinutes(24 * 60 - 1);

    /// <summary>What waits for a level ends so far ahead that nobody sees its end.</summary>
    private const int WAITING_DAYS = 30;

    private readonly CalendarFile file = Read(content);

    /// <summary>Each turn of each player asks for them many times.</summary>
    private readonly ConcurrentDictionary<int, EventRun[]> seasons = new();

    /// <summary>All that runs for everybody.</summary>
    public IEnumerable<EventRun> Running(DateTimeOffset now) =>
        Within(now, now).Concat(file.Daily.Select(plan => Today(plan, now)).Where(run => now < run.End));

    /// <summary>All that runs for everybody at some time between two moments, but for what is there every day.</summary>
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

    /// <summary>What begins with a level, by the player's own clock, is yet to come for her, or runs. Whoever is past its level doesn't need it.</summary>
    public bool IsAhead(PlayerSession player, string id, DateTimeOffset now) => file.Own.Exists(plan => plan.Id == id)
        && (player.Level < SlotOf(id).Open || (Find(player, id, now) is { } run ? now < run.End : player.Level == SlotOf(id).Open));

    /// <summary>The event's present run for this player, whatever her level. One by her own clock is found once it has begun, also after its end.</summary>
    public EventRun? Find(PlayerSession player, string id, DateTimeOffset now) =>
        file.Own.Find(plan => plan.Id == id) is { } own
            ? player.Read<Clock>(CLOCKS, id) is { } clock ? Made(own, clock) : null
            : Running(now).FirstOrDefault(run => run.Id == id);

    /// <summary>The run that the player would come back to, should the machine's clock turn out to be wrong now.</summary>
    public EventRun? FindOther(PlayerSession player, string id) =>
        file.Own.Find(plan => plan.Id == id) is { } own && player.Read<Clock>(CLOCKS, id)?.Other is { } other ? Made(own, other) : null;

    /// <summary>Starts the player's own clock for an event, unless it has run already. It does nothing for events that run for everybody.</summary>
    /// <param name="isNewVisit">Only then does what repeats begin anew.</param>
    public void Begin(PlayerSession player, string id, DateTimeOffset now, bool isNewVisit)
    {
        if (file.Own.Find(plan => plan.Id == id) is not { } plan || file.Slots[plan.Slot] is var slot && player.Level < slot.Lock)
            return;

        Open(player, now);
        // What waits for a level is for those who reach it, not for those who are past it.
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

    /// <summary>The player has reached a new level: what has waited for it runs from now on.</summary>
    public void Open(PlayerSession player, DateTimeOffset now)
    {
        foreach (CalendarFile.OwnPlan plan in file.Own.Where(plan => plan.Waits && player.Level >= file.Slots[plan.Slot].Open))
        {
            if (player.Read<Clock>(CLOCKS, plan.Id) is { IsWaiting: true } clock)
                player.Write(CLOCKS, plan.Id, clock with { End = now.AddDays(plan.Lasts), IsWaiting = false });
        }
    }

    /// <summary>
    /// No run ends so late: it has begun before the machine's clock was put right. A clock that is behind looks the same, so it has
    /// to be far.
    /// </summary>
    private bool IsFarAhead(CalendarFile.OwnPlan plan, Clock clock, DateTimeOffset now) =>
        !IsBehind(now) && clock.End > now.AddDays(2 * (clock.IsWaiting ? WAITING_DAYS : plan.Lasts));

    /// <summary>Before the plan's first day nobody has played: the machine has forgotten the time, and will hear it in a moment.</summary>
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
    /// <param name="Other">Of the run before. Perhaps it only seemed to be over: the machine's clock was ahead.</param>
    internal sealed record Clock(DateTimeOffset Start, DateTimeOffset End, bool IsWaiting, Clock? Other = null)
    {
        public bool Covers(DateTimeOffset now) => Start <= now && now < End;
    }
}
