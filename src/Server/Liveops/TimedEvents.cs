using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Tells the game which timed events run for a player.</summary>
internal sealed class TimedEvents(Every<TimedEvent> found, EventCalendar calendar, TimeProvider clock, ILogger<TimedEvents> log) : IActionListener
{
    private const string TUTORIALS = "event_tutorial";

    private readonly Lazy<Dictionary<string, TimedEvent>> events = new(() => found.ToDictionary(known => known.Id));

    public IReadOnlyCollection<TimedEvent> All => events.Value.Values;

    /// <summary>Returns the requested events that run. Others aren't returned, because the game would restart events that it already shows.</summary>
    [Procedure("FetchAndActivateLiveopsEvents")]
    public Dictionary<string, EventEntry> Fetch(PlayerSession player, Request request)
    {
        var pull = new Pull(player, request.Trigger, clock.GetUtcNow());
        var entries = new Dictionary<string, EventEntry>();
        foreach (string id in (request.Ids ?? []).OfType<string>().Distinct())
        {
            if (events.Value.TryGetValue(id, out TimedEvent? asked) && Answer(asked, pull) is { } entry)
                entries.Add(id, entry);
        }
        return entries;
    }

    /// <summary>The tokens of the events that run between two moments, in the order in which the events begin.</summary>
    public IEnumerable<BarToken> TokensWithin(DateTimeOffset from, DateTimeOffset to) =>
        calendar.Within(from, to).OrderBy(run => run.Start).Select(run => events.Value.GetValueOrDefault(run.Id)?.Token).OfType<BarToken>();

    /// <summary>Starts the events that have waited for the player's new level.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is IslandCompleted)
            calendar.Open(player, clock.GetUtcNow());
    }

    /// <summary>Stores that the player has seen an event's tutorial.</summary>
    [Procedure("CompleteLiveopsTutorial")]
    public void CompleteTutorial(PlayerSession player, TutorialRequest request)
    {
        if (events.Value.ContainsKey(request.Id))
            SetTutorial(player, request.Id, isCompleted: true);
    }

    public static void SetTutorial(PlayerSession player, string id, bool isCompleted) => player.Write(TUTORIALS, id, isCompleted);

    /// <summary>Returns the custom data of events that have a tutorial.</summary>
    public static JsonObject TutorialOf(PlayerSession player, string id) => new() { ["tutorial_completed"] = player.Read<bool>(TUTORIALS, id) };

    /// <summary>Returns an event's entry. An event that fails is left out, because the game can't start without an answer.</summary>
    private EventEntry? Answer(TimedEvent asked, Pull pull)
    {
        try
        {
            return pull.Player.Store.Undoable(() => asked.Answer(pull));
        }
        catch (Exception exception) when (pull.Player.Store.IsInTransaction)
        {
            log.LogError(exception, "{Event} is left out for {Player}", asked.Id, pull.Player.Id);
            return null;
        }
    }

    internal sealed record Request(
        [property: JsonPropertyName("includeList")] List<string?>? Ids = null, [property: JsonPropertyName("trigger")] string Trigger = "");

    internal sealed record TutorialRequest([property: JsonPropertyName("liveopsID")] string Id);
}
