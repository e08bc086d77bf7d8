using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// The server's side of a timed event. An event exists by having a class: the calendar says when it runs, "event.json" in its content folder
/// holds the configuration, and the class adds what is special about it.
/// </summary>
/// <param name="id">The name by which the game asks for it.</param>
/// <param name="content">The file of its configuration.</param>
internal abstract class TimedEvent(EventFrame frame, string id, string content)
{
    private const string DOCUMENT = "event", TOLD = "event_told", CURRENCY_PICTURE = "currency_sprite";

    /// <summary>A game may need this long to begin the event, so a run that ends earlier isn't begun any more.</summary>
    private static readonly TimeSpan LAST_MINUTE = TimeSpan.FromMinutes(1);

    /// <summary>Players who have just reached an event's level always get its introduction.</summary>
    private const int LEVELS_OF_INTRODUCTION = 2;

    public string Id => id;

    /// <summary>Whether the game needs the pictures of the event's record.</summary>
    public virtual bool NeedsArt => true;

    /// <summary>The code of the currency that is worth something only while the event runs, if it has one.</summary>
    public virtual string? Currency => null;

    /// <summary>All currencies that are worth something only while the event runs.</summary>
    public virtual IEnumerable<string> OwnCurrencies => Currency == null ? [] : [Currency];

    /// <summary>Kinds of items in prizes that are worth something only while the event runs.</summary>
    public virtual string[] ItemClasses => [];

    /// <summary>How many of its currency the mission bar brings in the weeks in which the event runs, if any.</summary>
    public virtual BarToken? Token => null;

    /// <summary>A configuration as it's written, without a run. It's shared: never change it.</summary>
    public JsonObject Template { get; } = frame.Content.Read(content);

    /// <summary>The name of its configuration.</summary>
    public string File => content;

    protected EventFrame Frame => frame;

    /// <summary>The run that the player takes part in now: their game knows of it, their level is high enough, and lite mode is off.</summary>
    public EventRun? Open(PlayerSession player) => Open(player, frame.Now);

    /// <summary>The run that the player took part in at that time, for reports that arrive late.</summary>
    public EventRun? Open(PlayerSession player, DateTimeOffset at) =>
        Told(player, at) is { } run && player.Level >= run.Slot.Open && !LiteMode.IsOn(player) ? run : null;

    /// <summary>
    /// The run that the player takes part in, or one that has just ended: some reports arrive late, and players who were in the event at its end
    /// may finish there.
    /// </summary>
    protected EventRun? OpenLately(PlayerSession player, TimeSpan late) => Open(player) ?? Open(player, frame.Now - late);

    /// <summary>The run for which the player may buy something at that time.</summary>
    public virtual EventRun? FindSale(PlayerSession player, DateTimeOffset at) => Open(player, at);

    /// <summary>The run that the player's game holds as running, padlocked or not.</summary>
    public EventRun? Told(PlayerSession player) => Told(player, frame.Now);

    /// <summary>Prizes may hold the event's currency and items, else they are their backups. The game decides it in the same way.</summary>
    public virtual bool GivesCurrency(PlayerSession player) => Open(player) != null;

    /// <summary>The entry for the game, or null while the event has nothing to say to the player.</summary>
    public EventEntry? Answer(Pull pull)
    {
        if (frame.Content.IsLeftOut(content))
            return null;

        frame.Calendar.Begin(pull.Player, id, pull.Now, isNewVisit: pull.Trigger == Pull.START);
        if (Announced(pull.Player, pull.Now) is not { } run || pull.Player.Level < run.Slot.Lock)
        {
            if (Told(pull.Player) == null)
                Rest(pull.Player);
            return null;
        }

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

    /// <summary>The run that is announced to the game. An event overrides it to hold a run back, or to show one that has ended.</summary>
    protected virtual EventRun? Announced(PlayerSession player, DateTimeOffset now) =>
        frame.Calendar.Find(player, id, now) is { } run && now < run.End - LAST_MINUTE ? run : null;

    /// <summary>Called when the game asks for the event and the player has no run of it.</summary>
    protected virtual void Rest(PlayerSession player)
    {
    }

    /// <summary>Adds the event's own fields to its entry: scores, status, custom data. Returning false leaves the event out.</summary>
    protected abstract bool Describe(Pull pull, EventRun run, EventEntry entry);

    /// <summary>What the event remembers of the player in this run; nothing at its start.</summary>
    protected T? Read<T>(PlayerSession player, EventRun run) =>
        player.Read<Stored<T>>(DOCUMENT, id) is { } stored && stored.Run == run.ConfigId ? stored.State : default;

    /// <summary>The id of the run of which the event remembers something.</summary>
    protected string? FindRemembered(PlayerSession player) => player.Read<Stored<object>>(DOCUMENT, id)?.Run;

    /// <summary>Replaces what the event remembers of the player; it's forgotten with the next run.</summary>
    protected void Write<T>(PlayerSession player, EventRun run, T state) =>
        player.Write(DOCUMENT, id, new Stored<T>(run.ConfigId, state));

    /// <summary>
    /// The id of a match that lasts as long as the run. Each player has a match of their own, because the members of a match see each other.
    /// </summary>
    protected static string MatchOf(PlayerSession player, EventRun run) => $"{run.ConfigId}_{player.Id}";

    private EventRun? Told(PlayerSession player, DateTimeOffset at) =>
        !frame.Content.IsLeftOut(content) && player.Store.Recall(player.Id, TOLD, () => player.ReadAll<string>(TOLD)).GetValueOrDefault(id) is { } told
        && frame.Calendar.Find(player, id, at) is { } run && run.ConfigId == told && at < run.ActiveEnd
            ? run : null;

    /// <summary>An event with triggers begins for a player with the first of them, otherwise at once.</summary>
    private static bool BeginsWith(Pull pull, JsonArray triggers)
    {
        // The game checks the conditions before it asks, except at its start, when it doesn't know them yet.
        Dictionary<string, object?> properties = pull.Trigger != Pull.START ? [] : new()
        {
            [Currencies.COINS] = pull.Player.Balances[Currencies.COINS],
            [Currencies.GEMS] = pull.Player.Balances[Currencies.GEMS],
            [Currencies.STEPS] = pull.Player.Balances[Currencies.STEPS],
            ["Level"] = pull.Player.Level,
        };
        return triggers.Count == 0 || new Triggers(triggers.Deserialize<List<Trigger>>(Json.OPTIONS)).ArePropertiesMet(pull.Trigger, properties);
    }

    protected JsonObject Configure(EventRun run)
    {
        JsonObject configuration = Template.DeepClone().AsObject();
        JsonObject identity = (configuration["base_config"] ?? configuration["config"])!.AsObject();
        identity["id"] = run.ConfigId;
        identity["starting_level_lock"] = run.Slot.Lock;
        // Events know this level by either name.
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

        // Offers and bars that bring the currency show it. Its picture has its name.
        if (Currency != null && configuration["art"]?["images"] is JsonArray images && !images.Any(image => (string?)image!["id"] == CURRENCY_PICTURE))
            images.Add(new JsonObject { ["id"] = CURRENCY_PICTURE, ["image_address"] = Currency });
        return configuration;
    }

    internal sealed record Stored<T>(string Run, T State);
}
