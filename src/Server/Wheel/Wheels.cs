using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Wheels of fortune, each opened by a ticket. The server draws and pays the prize, and the game turns the wheel to it.</summary>
internal sealed class Wheels(Content content, Catalog catalog, Prizes rules, EventPrizes prizes, WaitingPrizes waiting)
    : IItemReceiver, IKeepsTickets, ILoginStep
{
    private const string TICKET_CLASS = "PromotionGameTicket", FILE = "wheel";

    /// <summary>The number of slices, which the game's wheel determines.</summary>
    private const int SLICES = 12;

    private static readonly Tickets tickets = new("wheel_tickets");

    private readonly Dictionary<string, WheelPlan> wheels = Check(content, catalog, rules.Multipliers);

    public IReadOnlyDictionary<string, WheelPlan> All => wheels;

    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (FindTicket(item) is { } id)
            tickets.Add(player, id);
    }

    public IEnumerable<KeyValuePair<string, int>> Left(PlayerSession player) => tickets.All(player).Where(ticket => wheels.ContainsKey(ticket.Key));

    public string? FindTicket(CatalogItem part) => part.ItemClass == TICKET_CLASS ? part.ReadData<Ticket>().GameId : null;

    [Procedure("LoadPromotionGameConfig")]
    public Wheel Load(PlayerSession _, WheelRequest request)
    {
        WheelPlan plan = Find(request.Id);
        return new Wheel(request.Id, plan.MultipliersId, plan.Title, plan.Type, plan.Images ?? [], [.. plan.Slices.Select(Describe)]);
    }

    /// <summary>Uses up a ticket, and pays a prize.</summary>
    [Procedure("GrantPromotionGameReward")]
    public Prize Spin(PlayerSession player, WheelRequest request)
    {
        WheelPlan plan = Find(request.Id);
        if (!tickets.Use(player, request.Id))
            throw Refusal.NotNow("There is no ticket for this wheel");

        Prize prize = player.Luck("wheels").Draw([.. plan.Slices.Select(Describe)], slice => slice.Chance);
        prizes.Pay(player, FindGiven(player, prize), plan.MultipliersId);
        return prize;
    }

    /// <summary>Turns the wheels of tickets that were left when the game closed. The prizes are paid, and the game shows them.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        while (waiting.FindLeftOver(player, this) is { } id)
        {
            Prize won = Spin(player, new WheelRequest(id));
            WaitingPrizes.Add(
                player,
                new WaitingPrize($"wheel-{Guid.NewGuid():N}", WaitingSources.WHEEL, player.Level, FindGiven(player, won), Find(id).MultipliersId));
        }
    }

    /// <summary>
    /// Leaves out broken wheels, for which the game would show another prize than the server pays. A ticket without a wheel turns the server's
    /// own.
    /// </summary>
    private static Dictionary<string, WheelPlan> Check(Content content, Catalog catalog, VCMultipliersConfig multipliers)
    {
        Dictionary<string, WheelPlan> wheels = new(content.Get<Dictionary<string, WheelPlan>>(FILE));
        foreach ((string id, WheelPlan plan) in wheels.ToArray())
        {
            if (FindProblem(plan, catalog, multipliers) is not { } problem)
                continue;

            content.LeaveOut($"wheel.json, {id}: {problem}");
            wheels.Remove(id);
        }

        foreach (CatalogItem item in catalog.Items.Where(item => item.ItemClass == TICKET_CLASS))
        {
            Ticket ticket = item.ReadData<Ticket>();
            if (wheels.GetValueOrDefault(ticket.GameId)?.Type == ticket.PromotionGameType)
                continue;

            content.LeaveOut(wheels.ContainsKey(ticket.GameId)
                ? $"wheel.json, {ticket.GameId}: The \"type\" for the ticket \"{item.ItemId}\" is \"{ticket.PromotionGameType}\""
                : $"wheel.json: There is no wheel for the ticket \"{item.ItemId}\"{Spelling.Suggest(ticket.GameId, wheels.Keys)}");
            wheels[ticket.GameId] = content.GetSpare<Dictionary<string, WheelPlan>>(FILE)!.Values.First() with { Type = ticket.PromotionGameType };
        }

        return wheels;
    }

    private static string? FindProblem(WheelPlan plan, Catalog catalog, VCMultipliersConfig multipliers) =>
        plan.Slices.Count != SLICES || plan.Slices.Sum(slice => slice.Chance) <= 0 || plan.Slices.Exists(slice => slice.Chance < 0)
            ? $"It needs {SLICES} slices, and a chance for some of them"
        : catalog.FindUnknown(plan.Slices.SelectMany(slice => slice.Gives.Keys)) is { } unknown ? unknown
        : plan.Slices.SelectMany(slice => (slice.Backup ?? slice.Gives).Keys).Except(EventPrizes.Always).FirstOrDefault() is { } rare
            ? $"\"{rare}\" can't always be given, and there is no backup"
        : !multipliers.VCMultipliers.ContainsKey(plan.MultipliersId) ? $"There are no multipliers \"{plan.MultipliersId}\""
        : catalog.FindBrokenPrize(JsonSerializer.SerializeToNode(plan.Slices.Select(Describe), Json.Options));

    private static Prize Describe(WheelPlan.Slice slice, int index)
    {
        var bundle = new PrizeBundle { bundle_id = slice.Item, virtual_currencies = slice.Gives };
        PrizeBundle backup = slice.Backup == null ? bundle : new PrizeBundle { bundle_id = "", virtual_currencies = slice.Backup };
        return new Prize($"{index}", bundle, backup, slice.Chance);
    }

    private PrizeBundle FindGiven(PlayerSession player, Prize prize) =>
        prizes.For(player).GetValidPrizeBundle(new BundleSet { prize_bundle = prize.Bundle, backup_prize_bundle = prize.Backup });

    private WheelPlan Find(string id) => wheels.GetValueOrDefault(id) ?? throw Refusal.NotFound("There is no such wheel");

    internal sealed record WheelRequest([property: JsonPropertyName("game_id")] string Id);

    internal sealed record Wheel(
        [property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("vcmultipliers_id")] string MultipliersId,
        [property: JsonPropertyName("title")] string Title, [property: JsonPropertyName("game_type")] string Type,
        [property: JsonPropertyName("Images")] List<Dictionary<string, string>> Images,
        [property: JsonPropertyName("prize_bundle_ids")] List<Prize> Slices);

    internal sealed record Prize(
        [property: JsonPropertyName("prize_config_index")] string Index, [property: JsonPropertyName("prize_bundle")] PrizeBundle Bundle,
        [property: JsonPropertyName("backup_prize_bundle")] PrizeBundle Backup, [property: JsonPropertyName("chance")] double Chance);

    private sealed record Ticket(string GameId, string PromotionGameType);
}
