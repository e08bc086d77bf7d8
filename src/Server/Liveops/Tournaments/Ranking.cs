using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A contest's board as one of its players sees it.</summary>
internal sealed record Ranking(
    [property: JsonPropertyName("ownerRecord")] Standing Own, [property: JsonPropertyName("records")] List<Standing> All);
