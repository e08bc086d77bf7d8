using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Lets a player without energy play on for small prizes. The mode lasts until it's left, or until the next login.</summary>
internal sealed class LiteMode(Content content, Outcomes outcomes) : ILoginStep
{
    public const string STEPS = "SL";

    private const string DOCUMENT = "lite_mode";

    private readonly int steps = content.Get<OutcomesFile>("outcomes").LiteSteps;

    public static bool IsOn(PlayerSession player) => player.Read<bool>(DOCUMENT);

    [Procedure("EnterLiteMode")]
    public Entered EnterLiteMode(PlayerSession player)
    {
        player.Write(DOCUMENT, true);
        player.Balances[STEPS] = steps;
        return new Entered(steps, outcomes.Ahead(player));
    }

    [Procedure("ExitLiteMode")]
    public Left ExitLiteMode(PlayerSession player)
    {
        Leave(player);
        return new Left(outcomes.Ahead(player));
    }

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) => Leave(player);

    private static void Leave(PlayerSession player)
    {
        if (!IsOn(player))
            return;

        player.Write(DOCUMENT, false);
        player.Balances[STEPS] = 0;
    }

    internal sealed record Entered(
        [property: JsonPropertyName("steps_count")] long Steps, [property: JsonPropertyName("next_items")] List<Outcome> NextItems);

    internal sealed record Left([property: JsonPropertyName("next_items")] List<Outcome> NextItems);
}
