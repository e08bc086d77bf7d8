using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// An entry of the files "store.json". Fields that the server needs are in <see cref="Terms"/>; the others are sent to the game unchanged.
/// </summary>
internal sealed class Goods
{
    /// <summary>Fields that only the server reads, or that the game gets elsewhere.</summary>
    private static readonly string[] own = ["price", "money", "limits", "event", "start_time", "end_time", "weekdays"];

    private readonly JsonObject record;

    /// <param name="takesMoney">Whether the server accepts money. Goods with a price in money then cost only that.</param>
    public Goods(JsonObject written, bool takesMoney = false)
    {
        Terms = written.Deserialize<Terms>(Json.Options)!;
        if (takesMoney && Terms.Money > 0)
            Terms = Terms with { Price = new() { [Currencies.REAL_MONEY] = Terms.Money } };
        Terms.prize_bundle = FindPrize(Terms.prize_bundle, Terms.Bundle_Id);
        Terms.backup_prize_bundle = FindPrize(Terms.backup_prize_bundle, Terms.Backup_Bundle_Id);

        CustomData = written["limits"]?.DeepClone().AsObject() ?? [];
        record = written.DeepClone().AsObject();
        foreach (string name in own)
            record.Remove(name);

        // The server itself finds the coins that players buy back, but the game only offers what has a prize.
        if (Terms.Id == NewsFeed.BUY_BACK)
        {
            foreach (string name in (string[])["prize_bundle", "backup_prize_bundle"])
                record[name] = new JsonObject { ["virtual_currencies"] = new JsonObject { [Currencies.COINS] = 0 } };
        }

        record["type"] = Terms.Type;
        record["triggers"] ??= new JsonArray();
        record["images"] ??= new JsonArray();
    }

    public Terms Terms { get; }

    /// <summary>The limits of the purchase, and the other fields that the game reads there. It's shared: never change it.</summary>
    public JsonObject CustomData { get; }

    /// <summary>The task that the player has to complete for the goods, if <see cref="Terms.Is_Task"/> is set.</summary>
    public MissionDto Task => new()
    {
        mission_type = Terms.Limits.Task_Type,
        effort = Terms.Limits.Task_Effort,
        rarity = Terms.Limits.Task_Rarity,
        target_vc = Terms.Limits.Task_Target_Vc,
    };

    /// <summary>Creates the task with the player's progress.</summary>
    public ActionBasedMission CreateTask(long score) => new(
        Task, MissionDefinitionFactory.Create(Task, problem => throw new InvalidDataException(problem)), new() { score = score });

    /// <summary>Returns a copy, to which the caller adds the data of one player.</summary>
    public JsonObject Copy() => record.DeepClone().AsObject();

    /// <summary>Returns the prize. Goods of the store, and offers without a prize of their own, contain the catalog item that they name.</summary>
    private PrizeBundle FindPrize(PrizeBundle written, string item) =>
        Terms.IsOfStore || written.IsEmpty() ? new PrizeBundle { bundle_id = item } : written;
}
