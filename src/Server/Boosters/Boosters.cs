using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Stores the players' boosters. The game starts a booster as soon as a prize has brought its ticket.</summary>
internal sealed class Boosters(
    Content content, TitleData titleData, Catalog catalog, EventCalendar calendar, TimeProvider clock) : IItemReceiver, IKeepsTickets
{
    public const string BAR = "BarBreaker", STEALS = "StealCraze", BUILDINGS = "IslandBoom", BETS = "BetMania";

    private const string DOCUMENT = "booster", MULTIPLIER = "Multiplier", DISCOUNT = "Discount", TABLE = "OverrideConfig";

    /// <summary>How long a booster still works after its end, because the game finishes the turn before it ends the booster.</summary>
    private static readonly TimeSpan lengthOfTurn = TimeSpan.FromSeconds(5);

    /// <summary>One that has ended longer ago isn't told, and so never removed: the machine's clock may only be wrong.</summary>
    private static readonly TimeSpan longestNews = TimeSpan.FromDays(1);

    private static readonly Tickets tickets = new("booster_tickets");

    /// <summary>All boosters, each with the kind by which the game asks for it, and the name of its effect.</summary>
    private static readonly Dictionary<string, (string Type, string Effect)> kinds = new()
    {
        [BAR] = (MULTIPLIER, MULTIPLIER),
        [STEALS] = (MULTIPLIER, MULTIPLIER),
        [BUILDINGS] = (DISCOUNT, DISCOUNT),
        [BETS] = ("ConfigOverride", TABLE),
    };

    private readonly Dictionary<string, BoosterPlan> plans = Read(content, titleData);

    /// <summary>The factor for the bar's points or a steal's coins; 1 without a booster.</summary>
    public int Multiplier(PlayerSession player, string name) => IsOn(player, name) ? plans[name].Effect[MULTIPLIER]!.GetValue<int>() : 1;

    /// <summary>The discount on buildings: 0.25 for 25 %.</summary>
    public float Discount(PlayerSession player) => IsOn(player, BUILDINGS) ? Percentage / 100 : 0;

    /// <summary>The percentage that buildings cost less while the booster for them is active.</summary>
    internal float Percentage => plans[BUILDINGS].Effect[DISCOUNT]!.GetValue<float>();

    /// <summary>The name of the setting with the player's bets, if a booster changes it; otherwise null.</summary>
    public string? BetTable(PlayerSession player) => IsOn(player, BETS) ? plans[BETS].Effect[TABLE]!.GetValue<string>() : null;

    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (BoosterTickets.Kinds.Contains(item.ItemClass))
            tickets.Add(player, item.ItemId);
    }

    /// <summary>Tickets whose booster the game couldn't start before it closed.</summary>
    public IEnumerable<KeyValuePair<string, int>> Left(PlayerSession player) => tickets.All(player).Where(ticket => catalog.Has(ticket.Key));

    public string? FindTicket(CatalogItem part) => BoosterTickets.Kinds.Contains(part.ItemClass) ? part.ItemId : null;

    /// <summary>Uses up a ticket. Does nothing when the game repeats the call, or when the player or the content has no such ticket.</summary>
    [Procedure("SaveBooster")]
    public void Save(PlayerSession player, SaveRequest request)
    {
        if (Left(player).All(ticket => ticket.Key != request.Ticket))
            return;

        tickets.Use(player, request.Ticket);
        var ticket = catalog[request.Ticket].ReadData<BoosterTicket>();
        Started? running = player.Read<Started>(DOCUMENT, ticket.BoosterName);
        player.Write(DOCUMENT, ticket.BoosterName, running != null && clock.GetUtcNow() < running.End
            ? running with { Duration = running.Duration + ticket.AddedDuration }
            : new Started(clock.GetUtcNow(), ticket.AddedDuration));
    }

    /// <summary>
    /// Returns the player's boosters, also those that have just expired, until the game has removed them. Boosters that the content no longer has
    /// are left out.
    /// </summary>
    [Procedure("FetchAllBoostersByType")]
    public List<Booster> Fetch(PlayerSession player, FetchRequest request)
    {
        RestartFromFuture(player);
        return [.. player.ReadAll<Started>(DOCUMENT).Where(booster => plans.GetValueOrDefault(booster.Key)?.Type == request.Type
            && clock.GetUtcNow() < booster.Value.End + longestNews).Select(booster => Tell(booster.Key, booster.Value))];
    }

    [Procedure("DeleteBooster")]
    public void Delete(PlayerSession player, DeleteRequest request)
    {
        if (player.Read<Started>(DOCUMENT, request.Name) is { } booster && clock.GetUtcNow() >= booster.End - lengthOfTurn)
            player.Write<Started>(DOCUMENT, request.Name, null);
    }

    /// <exception cref="InvalidDataException">A booster is missing or has an invalid effect. Players may have it already, so the server can't
    /// leave it out.</exception>
    private static Dictionary<string, BoosterPlan> Read(Content content, TitleData titleData)
    {
        var plans = content.Get<Dictionary<string, BoosterPlan>>("boosters");
        foreach ((string name, (string type, string effect)) in kinds)
        {
            if (plans.GetValueOrDefault(name) is not { } plan || plan.Effect?[effect] is not { } value)
                throw new InvalidDataException($"{name} has no \"{effect}\"");
            if (plan.Type != type)
                throw new InvalidDataException($"{name} is of the type \"{type}\"");
            if (effect == MULTIPLIER ? value.GetValue<int>() < 1 : effect == DISCOUNT && value.GetValue<float>() is < 0 or >= 100)
                throw new InvalidDataException($"{name} can't have the \"{effect}\" {value}");
        }

        var table = plans[BETS].Effect[TABLE]!.GetValue<string>();
        if (!titleData.Texts.ContainsKey(table))
            throw new InvalidDataException($"{BETS} has no setting \"{table}\"");

        return plans;
    }

    /// <summary>
    /// Restarts boosters that begin in the future. Their start was stored while the machine's clock was ahead, and they would run until that
    /// day.
    /// </summary>
    private void RestartFromFuture(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow();
        foreach ((string name, Started booster) in player.ReadAll<Started>(DOCUMENT)
            .Where(booster => booster.Value.At > now && !calendar.IsBehind(now)))
            player.Write(DOCUMENT, name, booster with { At = now });
    }

    /// <summary>Whether the booster is active. Boosters don't work in lite mode.</summary>
    private bool IsOn(PlayerSession player, string name) =>
        plans.ContainsKey(name) && player.See<Started>(DOCUMENT, name) is { } booster
        && clock.GetUtcNow() < booster.End + lengthOfTurn && !LiteMode.IsOn(player);

    private Booster Tell(string name, Started booster)
    {
        BoosterPlan plan = plans[name];
        var data = new JsonObject
        {
            ["Id"] = name,
            ["HasBadge"] = true,
            ["Duration"] = booster.Duration,
            ["images"] = new JsonArray(new JsonObject { ["id"] = name, ["image_address"] = plan.Image }),
            ["TimeActivated"] = ServerTime.Text(booster.At),
        };
        foreach ((string key, JsonNode? value) in plan.Effect)
            data[key] = value!.DeepClone();
        return new Booster(name, plan.Type, data);
    }

    internal sealed record SaveRequest([property: JsonPropertyName("boosterInternalDataId")] string Ticket);

    internal sealed record FetchRequest([property: JsonPropertyName("boosterType")] string Type = "");

    internal sealed record DeleteRequest([property: JsonPropertyName("boosterName")] string Name);

    internal sealed record Booster(string BoosterName, string BoosterType, JsonObject CustomData, int Priority = 0);

    /// <param name="Duration">In seconds.</param>
    internal sealed record Started(DateTimeOffset At, int Duration)
    {
        [JsonIgnore]
        public DateTimeOffset End => At.AddSeconds(Duration);
    }

    /// <summary>The custom data of a ticket in the catalog.</summary>
    /// <param name="AddedDuration">In seconds.</param>
    internal sealed record BoosterTicket(string BoosterName, int AddedDuration);

    /// <param name="Type">The kind by which the game asks for it.</param>
    /// <param name="Effect">The effect as the game reads it: "Multiplier", "Discount" in percent, or "OverrideConfig".</param>
    internal sealed record BoosterPlan(string Type, JsonObject Effect, string Image);
}
