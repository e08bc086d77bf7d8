using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Keeps the prizes of an ended season until the player collects them, also while the next season runs.</summary>
internal sealed class EndedPass(SeasonPass pass, Actions actions, TimeProvider clock) : IItemReceiver
{
    public const string TICKET = "SeasonPassLastChanceTicket";

    /// <summary>How long the game is told of a season's end if there are no prizes to collect.</summary>
    private static readonly TimeSpan longestNews = TimeSpan.FromDays(1);

    /// <summary>Returns the result, from the second in which the season ends.</summary>
    [Procedure("GetCompletedSeasonPass")]
    public string Get(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow();
        foreach (PassSeason season in pass.FindEnded(player))
        {
            // The machine's clock may have been ahead, so that an empty season ends only in a year.
            if (HasPrizes(season) || (season.End <= now && now < season.End + longestNews))
                return Json.Write(Describe(season));
            SeasonPass.Close(player, season);
        }

        return "null";
    }

    /// <summary>
    /// Pays all prizes that the player has reached but not claimed. With the gold pass, its prizes and the savings are paid too, and the
    /// season is over. Without it, the player can still buy it.
    /// </summary>
    [Procedure("GrantCompletedSeasonPass")]
    public void Grant(PlayerSession player)
    {
        if (pass.FindEnded(player).FirstOrDefault() is not { } season)
            return;

        pass.Pay(player, season, isGold: false, _ => true);
        if (!season.IsGold && !SeasonPass.UseTicket(player, TICKET) && !SeasonPass.UseTicket(player, SeasonPass.TICKET))
        {
            pass.Save(player, season);
            return;
        }

        pass.Pay(player, season, isGold: true, _ => true);
        foreach ((string code, long amount) in pass.Bank.PayOut(season.SavedIn))
            actions.Give(player, code, amount);

        // By a correct clock, the season may go on, and stays golden.
        SeasonPass.Close(player, season with { IsGold = true, Bank = 0, Saved = [] });
    }

    /// <summary>Ends the season because the player has declined the gold pass.</summary>
    [Procedure("CompleteSeasonPass")]
    public void Complete(PlayerSession player)
    {
        if (pass.FindEnded(player).FirstOrDefault() is { } season)
            SeasonPass.Close(player, season);
    }

    /// <summary>
    /// Gives the player the ticket for an ended season. Refuses the purchase if the season still runs or was collected, or if they have bought
    /// it on another device, so that the player doesn't pay for nothing.
    /// </summary>
    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass != TICKET)
            return;
        if (pass.FindEnded(player).FirstOrDefault() is not { IsGold: false } || SeasonPass.HasTicket(player, TICKET))
            throw Refusal.NotNow("No season pass waits to be collected");

        SeasonPass.Keep(player, item);
    }

    private bool HasPrizes(PassSeason season) => pass.Bank.Codes.Any(code => season.SavedIn(code) > 0)
        || pass.Leaves.Take(pass.CountGrown(season))
            .Any(leaf => !season.IsClaimed(leaf.Id, isGold: false) || !season.IsClaimed(leaf.Id, isGold: true));

    private Ended Describe(PassSeason season)
    {
        JsonObject configuration = pass.Template.DeepClone().AsObject(), config = configuration["config"]!.AsObject();
        (config["id"], config["triggers"]) = (season.Run, new JsonArray());
        return new Ended(
            pass.Describe(season), config, configuration["art"]!, ServerTime.Text(season.Start), ServerTime.Text(season.End), season.Points,
            pass.Bank.Codes.ToDictionary(code => code, season.SavedIn), configuration["GaeBase"]!);
    }

    internal sealed record Ended(
        [property: JsonPropertyName("user_progress")] object Progress, [property: JsonPropertyName("config")] JsonNode Config,
        [property: JsonPropertyName("art")] JsonNode Art, [property: JsonPropertyName("start_time")] string Start,
        [property: JsonPropertyName("client_end_time")] string End, [property: JsonPropertyName("score")] int Score,
        [property: JsonPropertyName("saved")] Dictionary<string, long> Saved, [property: JsonPropertyName("GaeBase")] JsonNode Bar);
}
