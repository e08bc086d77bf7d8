/*
 * Plays a simulated player's game for a span of time, saves the server's data to a file and
 * describes the player's state as JSON. Make plays, adds a building and a ticket, takes the
 * description and then writes the file. Describe can be run again on a server that has opened such
 * a file, and the two results compared.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Server;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Stage;

/// <summary>Stored data of a player in the middle of many events, with which tests check that later versions can still open it.</summary>
public static class SavedPlayer
{
    private const string TICKET = "postcard_repair";

    private static readonly string[] ticketKinds = ["repair_tickets", "guessing_tickets", "wheel_tickets", "pack_tickets", "booster_tickets"];

    /// <summary>Lets a simulated player play for some days, until a building has just begun and a ticket waits.</summary>
    /// <param name="file">The file to write.</param>
    /// <returns>The time of saving, and the result of <see cref="Describe"/> then.</returns>
    public static JsonObject Make(string file, int level, string from, string to)
    {
        using var player = new SimulatedPlayer(at: from, prepare: session => session.Level = level);
        player.PlayUntil(DateTimeOffset.Parse(to, CultureInfo.InvariantCulture));
        player.CloseGame();

        StartedServer server = player.Server;
        server.Change(server.FindPlayer(), session =>
        {
            PlayerIsland island = server.Get<Islands>().Of(session);
            // Takes the first store item that the island doesn't have yet; if none is left, no
            // building is begun. Its price is added beforehand, so that the purchase doesn't
            // depend on what the simulation left in the bank.
            if (island.Store.Items.FirstOrDefault(item => island[item.Id] == null) is { } next)
            {
                session.Balances.Add("CN", island.Price(next));
                server.Get<Islands>().PurchaseAndBuildItem(session, new BuildingRequest(next.Id));
            }

            server.Get<Prizes>().Give(session, TICKET, Prizes.BY_LEVEL);
        });
        // Nothing changes the player between the description and the saving, so both hold the same
        // state.
        JsonObject standing = Describe(server);
        standing.Insert(0, "at", ServerTime.Text(player.Now));
        server.Save(file);
        return standing;
    }

    /// <summary>The player's possessions and their progress in each event.</summary>
    public static JsonObject Describe(StartedServer server) => server.Look(server.FindPlayer(), player =>
    {
        // An item without RemainingUses is written as 1. Goods may share an id, so the ids are
        // made distinct before they become keys, and those with no sales are dropped.
        var standing = new JsonObject
        {
            ["level"] = player.Level,
            ["bank"] = Write(player.Balances.All()),
            ["statistics"] = Write(player.Statistics.All()),
            ["counters"] = Write(player.Counters.All()),
            ["buildings"] = Write(server.Get<Islands>().Describe(server.Get<Islands>().Of(player))),
            ["items"] = Write(player.ReadAll<OwnedItem>(OwnedItem.FEATURE).ToDictionary(item => item.Key, item => item.Value.RemainingUses ?? 1)),
            ["tickets"] = Write(ticketKinds.SelectMany(kind => new Tickets(kind).All(player)).ToDictionary()),
            ["friends"] = Write(server.Get<Friendships>().FriendsOf(player)),
            ["inbox"] = Write(server.Get<Inbox>().GetInboxItems(player).Entries),
            ["calendar"] = Write(server.Get<Calendar>().GetDailyRewards(player)),
            ["bought"] = Write(server.Get<Shop>().All.Select(goods => goods.Terms.Id).Distinct()
                .ToDictionary(id => id, id => Shop.CountSold(player, id)).Where(sold => sold.Value > 0).ToDictionary())
        };
        // All events are asked with the same pull, so their answers belong to one moment. Events
        // without an answer are left out.
        var pull = new Pull(player, "", server.Get<TimeProvider>().GetUtcNow());
        foreach (TimedEvent known in server.Get<TimedEvents>().All)
        {
            if (known.Answer(pull) is not { } entry)
                continue;

            JsonObject told = Write(entry).AsObject();
            // Descriptions that are compared can't differ by these two keys once they are gone.
            told.Remove("server_time");
            told.Remove("active_event");
            standing[known.Id] = told;
        }

        // Keys are case-sensitive, so this adds a second entry beside the one from the loop.
        if (standing.ContainsKey("Duel"))
            standing["duel"] = Write(server.Get<Duel>().GetState(player));
        return standing;

        static JsonNode Write<T>(T value) => JsonSerializer.SerializeToNode(value, Json.Options)!;
    });
}
