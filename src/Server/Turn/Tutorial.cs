using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Ends the first tutorial. The game plays all of it by itself, and reports only what is left.</summary>
internal sealed class Tutorial(TitleData titleData, Islands islands)
{
    /// <summary>The player's text that says whether it's still ahead.</summary>
    public const string IS_AHEAD = "inTutorial";

    private readonly Script script = titleData.Read<Script>("tutorial_new_end_values");

    [Procedure("CompleteTutorial")]
    public void CompleteTutorial(PlayerSession player, CompletionRequest request)
    {
        if (player.ReadOnlyData[IS_AHEAD] == "false")
            return;

        // Its bridges pay less than its buildings cost, so nobody can have more than at its start.
        player.Balances["CN"] = Math.Clamp(request.Amount, 0, player.Balances["CN"] + script.StartBalances["CN"]);
        player.Balances["ST"] = script.EndBalances["ST"];
        islands.PutUp(player, script.Buildings);
        player.ReadOnlyData[IS_AHEAD] = "false";
    }

    /// <param name="Amount">The player's coins.</param>
    internal sealed record CompletionRequest(long Amount);

    private sealed record Script(
        [property: JsonPropertyName("start_vc")] Dictionary<string, long> StartBalances,
        [property: JsonPropertyName("grant_vc")] Dictionary<string, long> EndBalances,
        [property: JsonPropertyName("completed_items")] List<string> Buildings);
}
