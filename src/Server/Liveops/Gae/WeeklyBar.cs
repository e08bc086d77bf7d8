using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>The bar that begins each Monday. Its prizes hold what the week's other events are played with.</summary>
internal sealed class WeeklyBar(EventFrame frame, PointBars bars, Boosters boosters, Content files, TimedEvents events)
    : MissionBar(frame, bars, boosters, files, "Gae", "gae/event", "gae_collectable")
{
    /// <summary>
    /// Adds the tokens of the week's events. Players who don't take part in an event get the backup, which holds none of its currency.
    /// </summary>
    protected override JsonNode WriteBar(EventRun run)
    {
        JsonNode bar = base.WriteBar(run);

        // Events that end on the bar's first day got their tokens from the last bar.
        AddTokens(bar, [.. events.TokensWithin(run.Start.AddDays(1), run.End)]);
        return bar;
    }

    /// <summary>Adds a stop for each token to every mission, so that an event that isn't open doesn't block the others' tokens.</summary>
    internal static void AddTokens(JsonNode bar, IReadOnlyList<BarToken> tokens)
    {
        foreach (JsonNode? mission in bar["missions"]!.AsArray())
        {
            int goal = mission!["goal"]!.GetValue<int>();
            JsonNode[] stops = [.. (mission["milestones"]?.AsArray() ?? [])!, mission];
            foreach ((JsonNode stop, BarToken token) in stops.Zip(tokens))
            {
                JsonNode prize = stop["prize_bundle"]!;
                prize["virtual_currencies"] ??= new JsonObject();
                prize["virtual_currencies"]![token.Currency] = (int)Math.Ceiling(goal * token.PerHundred / 100);
            }
        }
    }
}
