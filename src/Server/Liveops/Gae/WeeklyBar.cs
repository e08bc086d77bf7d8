using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The bar that begins each Monday. Its prizes include tokens for the week's other events.</summary>
internal sealed class WeeklyBar(EventFrame frame, PointBars bars, Boosters boosters, Content files, TimedEvents events, Catalog catalog)
    : MissionBar(frame, bars, boosters, files, "Gae", "gae/event", "gae_collectable")
{
    /// <summary>Adds the tokens of the week's events. Players who don't take part in an event get the backup without its currency.</summary>
    protected override JsonNode WriteBar(EventRun run)
    {
        JsonNode bar = base.WriteBar(run);

        // The previous bar has the tokens for events that end on this bar's first day.
        AddTokens(bar, [.. events.TokensWithin(run.Start.AddDays(1), run.End)], catalog);
        return bar;
    }

    /// <summary>
    /// Adds a goal for each token to every mission. With one goal for all, an event that isn't open would block the others' tokens.
    /// </summary>
    internal static void AddTokens(JsonNode bar, IReadOnlyList<BarToken> tokens, Catalog catalog)
    {
        foreach (JsonNode? mission in bar["missions"]!.AsArray())
        {
            int goal = mission!["goal"]!.GetValue<int>();
            JsonNode[] stops = [.. (mission["milestones"]?.AsArray() ?? [])!, mission];
            foreach ((JsonNode stop, BarToken token) in stops.Zip(tokens))
            {
                var prize = stop["prize_bundle"].Deserialize<PrizeBundle>(Json.Options);
                stop["prize_bundle"] = JsonSerializer.SerializeToNode(
                    token.AddTo(prize, (uint)Math.Ceiling(goal * token.Rates.PerHundred / 100), catalog), Json.Options);
            }
        }
    }
}
