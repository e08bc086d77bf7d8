using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// The server's side of a timed event. Every class that derives from this one is found. The calendar says when the event runs, a file in its
/// content folder holds the configuration, and the class adds the event's own rules.
/// </summary>
/// <param name="id">The id by which the game asks for the event.</param>
/// <param name="content">The name of the configuration's file, without ".json".</param>
internal abstract class TimedEvent(EventFrame frame, string id, string content)
{
    protected const string DOCUMENT = "event";
    private const string TOLD = "event_told", FORMER = "event_former", CURRENCY_PICTURE = "currency_sprite";

    /// <summary>For this many levels from its opening level on, the event always shows its introduction.</summary>
    private const int LEVELS_OF_INTRODUCTION = 2;

    public string Id => id;

    /// <summary>Whether the game needs the pictures of the event's record.</summary>
    public virtual bool NeedsArt => true;

    /// <summary>The code of the currency that expires with the event, if it has one.</summary>
    public virtual string? Currency => null;

    /// <summary>All currencies that expire with the event.</summary>
    public virtual IEnumerable<string> OwnCurrencies => Currency == null ? [] : [Currency];

    /// <summary>The classes of items in prizes that only have a use while the event runs.</summary>
    public virtual string[] ItemClasses => [];

    /// <summary>What the mission bar and the daily missions bring of the event's currency while it runs, if anything.</summary>
    public BarToken? Token => field ??= Currency is { } code && BarTokenRates.Read(Template) is { } rates ? new BarToken(code, rates) : null;

    /// <summary>The configuration as the content has it, without the data of a run. It's shared: never change it.</summary>
    public JsonObject Template { get; } = frame.Content.Read(content);

    /// <summary>The name of the configuration's file.</summary>
    public string File => content;

    protected EventFrame Frame => frame;

    /// <summary>The features whose documents hold the player's progress in the latest run, each under the event's id.</summary>
    protected virtual string[] Documents => [DOCUMENT];

    /// <summary>
    /// The run that the player takes part in now. Their game has been told of it, their level is high enough, and lite mode is off.
    /// </summary>
    public EventRun? Open(PlayerSession player) => Open(player, frame.Now);

    /// <summary>The run that the player took part in at a given time, for calls that arrive late.</summary>
    public EventRun? Open(PlayerSession player, DateTimeOffset at) =>
        Told(player, at) is { } run && player.Level >= run.Slot.Open && !LiteMode.IsOn(player) ? run : null;

    /// <summary>The run whose missions count what the player does, also in lite mode, in which only some actions are told.</summary>
    protected EventRun? Counting(PlayerSession player) => Told(player) is { } run && player.Level >= run.Slot.Open ? run : null;

    /// <summary>
    /// The run that the player takes part in, or one that has just ended: some calls arrive late, and players who are in the event at its end
    /// may finish.
    /// </summary>
    protected EventRun? OpenLately(PlayerSession player, TimeSpan late) => Open(player) ?? Open(player, frame.Now - late);

    /// <summary>The run for which the player may buy something at that time.</summary>
    public virtual EventRun? FindSale(PlayerSession player, DateTimeOffset at) => Open(player, at);

    /// <summary>The run that the player's game shows, even if it is still locked for them.</summary>
    public EventRun? Told(PlayerSession player) => Told(player, frame.Now);

    /// <summary>
    /// Whether prizes may contain the event's currency and items. If not, their backups are given. The game decides this in the same way.
    /// </summary>
    public virtual bool GivesCurrency(PlayerSession player) => Open(player) != null;

    /// <summary>Returns the entry for the game; null if the event isn't shown to the player.</summary>
    public EventEntry? Answer(Pull pull)
    {
        if (frame.Content.IsLeftOut(content))
            return null;

        frame.Calendar.Begin(pull.Player, id, pull.Now, isNewVisit: pull.Trigger == Pull.START);
        KeepFormerRun(pull.Player, frame.Calendar.Find(pull.Player, id, pull.Now)?.ConfigId);
        if (Announced(pull.Player, pull.Now) is not { } run || pull.Player.Level < run.Slot.Lock)
        {
            if (Told(pull.Player) == null)
                Rest(pull.Player);
            return null;
        }
        return Enter(pull, run);
    }

    /// <summary>Begins a run for a player who is removed afterwards. What is wrong in the configuration throws here, and not when it runs.</summary>
    public void Rehearse(PlayerSession player)
    {
        _ = Token;

        // Some events differ from season to season.
        int season = frame.Calendar.SeasonOf(frame.Now);
        foreach (int each in (int[])[season, season + 1])
        {
            var run = new EventRun(id, $"{id}_{each}", new EventSlot(Lock: 1, Open: 1), each, frame.Now, frame.Now.AddDays(1), frame.Now.AddDays(1));
            Enter(new Pull(player, Pull.START, frame.Now), run);
        }
    }

    private EventEntry? Enter(Pull pull, EventRun run)
    {
        var entry = new EventEntry(id, pull.Now, Configure(run));
        JsonObject identity = (entry.Configuration["base_config"] ?? entry.Configuration["config"])!.AsObject();
        if (identity["trigger_entry_popup"]?.GetValue<bool>() == true)
            identity["trigger_entry_popup"] = run.IsFirstDay(pull.Now) || pull.Player.Level < run.Slot.Open + LEVELS_OF_INTRODUCTION;
        if (!Describe(pull, run, entry))
            return null;

        if (entry.Status != EventEntry.RUNNING || pull.Player.Read<string>(TOLD, id) == run.ConfigId)
            return entry;

        if (BeginsWith(pull, identity["triggers"]!.AsArray()))
            pull.Player.Write(TOLD, id, run.ConfigId);
        else
            entry.Status = EventEntry.WAITING;
        return entry;
    }

    /// <summary>Returns the run that the game is told of. Events override this to delay a run, or to show one that has ended.</summary>
    protected virtual EventRun? Announced(PlayerSession player, DateTimeOffset now) =>
        frame.Calendar.Find(player, id, now) is { } run && now < run.End - BeforeEnd.Silence && !IsDone(player, run) ? run : null;

    /// <summary>Whether the run has ended for the player before its time.</summary>
    protected virtual bool IsDone(PlayerSession player, EventRun run) => false;

    /// <summary>Called when the game asks for the event but the player has no run of it.</summary>
    protected virtual void Rest(PlayerSession player)
    {
    }

    /// <summary>Adds the event's own fields to its entry: scores, status, custom data. Returning false leaves the event out.</summary>
    protected abstract bool Describe(Pull pull, EventRun run, EventEntry entry);

    /// <summary>Returns the player's progress in this run; the default value if there is none yet.</summary>
    protected T? Read<T>(PlayerSession player, EventRun run) =>
        player.Read<Stored<T>>(DOCUMENT, id) is { } stored && stored.Run == run.ConfigId ? stored.State : default;

    /// <summary>
    /// Returns the player's progress in this run. If there is none yet, the run begins with the given one, and currency that is left from the
    /// last run expires.
    /// </summary>
    /// <param name="gift">The amount of the event's currency with which the player begins.</param>
    protected T ReadOrBegin<T>(PlayerSession player, EventRun run, T first, int gift) where T : class
    {
        if (Read<T>(player, run) is { } known)
            return known;

        Write(player, run, first);
        player.Balances[Currency!] = gift;
        return first;
    }

    /// <summary>The id of the run for which progress is stored.</summary>
    protected string? FindRemembered(PlayerSession player) => player.Read<Stored<object>>(DOCUMENT, id)?.Run;

    /// <summary>Stores the player's progress. The next run's progress replaces it.</summary>
    protected void Write<T>(PlayerSession player, EventRun run, T state) =>
        player.Write(DOCUMENT, id, new Stored<T>(run.ConfigId, state));

    /// <summary>
    /// Returns the id of a match that lasts as long as the run. Each player has their own match, because the members of a match see each
    /// other.
    /// </summary>
    protected static string MatchOf(PlayerSession player, EventRun run) => $"{run.ConfigId}_{player.Id}";

    /// <summary>
    /// The run that the player has begun, also for some time after its end, so that its match can be finished. Null if the given match isn't its.
    /// </summary>
    protected EventRun? FindBegun(PlayerSession player, string? match = null) => OpenLately(player, AfterEnd.Match) is { } run
        && FindRemembered(player) == run.ConfigId && (match == null || match == MatchOf(player, run)) ? run : null;

    private EventRun? Told(PlayerSession player, DateTimeOffset at) =>
        !frame.Content.IsLeftOut(content) && player.See<string>(TOLD, id) is { } told
        && frame.Calendar.Find(player, id, at) is { } run && run.ConfigId == told && at < run.ActiveEnd && !IsDone(player, run)
            ? run : null;

    /// <summary>Whether the event begins for the player now. Without triggers it begins at once, otherwise with the first of them.</summary>
    private static bool BeginsWith(Pull pull, JsonArray triggers)
    {
        // The game checks the triggers' conditions before it asks. Only at its start it doesn't know the values yet.
        Dictionary<string, object?> properties = pull.Trigger != Pull.START ? [] : new()
        {
            [Currencies.COINS] = pull.Player.Balances[Currencies.COINS],
            [Currencies.GEMS] = pull.Player.Balances[Currencies.GEMS],
            [Currencies.STEPS] = pull.Player.Balances[Currencies.STEPS],
            ["Level"] = pull.Player.Level,
        };
        return triggers.Count == 0 || new Triggers(triggers.Deserialize<List<Trigger>>(Json.LikeTheGame)).ArePropertiesMet(pull.Trigger, properties);
    }

    /// <summary>
    /// Keeps the progress and the currency of a run that seems to be over, because the machine's clock may only be wrong. They come back when
    /// the run does.
    /// </summary>
    private void KeepFormerRun(PlayerSession player, string? present)
    {
        List<FormerRun> former = player.Read<List<FormerRun>>(FORMER, id) ?? [];
        string? told = player.Read<string>(TOLD, id);
        FormerRun? back = former.Find(run => run.Id == present);
        bool isOver = told != null && told != present && !former.Exists(run => run.Id == told);
        if (Documents.Length == 0 || (back == null && !isOver))
            return;

        if (isOver)
        {
            former.Add(new FormerRun(
                told!, Documents.ToDictionary(feature => feature, feature => player.Read<JsonElement?>(feature, id)),
                OwnCurrencies.ToDictionary(code => code, code => player.Balances[code])));
        }
        if (back != null)
        {
            former.Remove(back);
            player.Write(TOLD, id, back.Id);
            foreach ((string feature, JsonElement? document) in back.Documents)
                player.Write(feature, id, document);
            foreach ((string code, long amount) in back.Balances)
                player.Balances[code] = amount;
        }
        player.Write(FORMER, id, former.TakeLast(EventCalendar.RUNS_KEPT));
    }

    protected JsonObject Configure(EventRun run)
    {
        JsonObject configuration = Template.DeepClone().AsObject();
        configuration.Remove(BarTokenRates.FIELD);
        JsonObject identity = (configuration["base_config"] ?? configuration["config"])!.AsObject();
        identity["id"] = run.ConfigId;
        identity["starting_level_lock"] = run.Slot.Lock;
        // Different events of the game read this level from different fields.
        identity["starting_level"] = run.Slot.Open;
        identity["starting_level_available"] = run.Slot.Open;
        identity["triggers"] ??= new JsonArray();

        configuration["schedule"] = new JsonObject
        {
            ["start_time"] = ServerTime.Text(run.Start),
            ["client_active_end_time"] = ServerTime.Text(run.ActiveEnd),
            ["client_end_time"] = ServerTime.Text(run.End),
            ["end_time"] = ServerTime.Text(run.End),
        };

        // Offers and bars show the picture of the currency. It is named after the currency's code.
        if (Currency != null && configuration["art"]?["images"] is JsonArray images
            && !images.Any(image => (string?)image!["id"] == CURRENCY_PICTURE))
            images.Add(new JsonObject { ["id"] = CURRENCY_PICTURE, ["image_address"] = Currency });
        return configuration;
    }

    internal sealed record Stored<T>(string Run, T State);

    /// <param name="Documents">The player's progress by feature.</param>
    internal sealed record FormerRun(string Id, Dictionary<string, JsonElement?> Documents, Dictionary<string, long> Balances);
}
