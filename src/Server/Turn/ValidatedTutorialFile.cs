using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The script of the tutorial on the ordinary board, as the game reads it.</summary>
internal sealed record ValidatedTutorialFile(
    [property: JsonPropertyName("states")] List<ValidatedTutorialFile.Step> Steps,
    [property: JsonPropertyName("maxLevel")] int MaxLevel,
    [property: JsonPropertyName("attacks")] List<JsonElement>? Attacks,
    [property: JsonPropertyName("steals")] List<JsonElement>? Steals)
{
    [JsonIgnore]
    public ScriptedRaids Raids => new(Attacks ?? [], Steals ?? []);

    internal sealed record Step([property: JsonPropertyName("stateList")] List<Outcome> Outcomes);
}
