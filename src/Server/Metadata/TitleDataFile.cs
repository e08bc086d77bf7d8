using System.Text.Json;

namespace Kestrane.Server;

/// <summary>The settings as people write them: JSON values, and plain texts.</summary>
/// <param name="Quiet">JSON values that count where no feature has set them.</param>
internal sealed record TitleDataFile(Dictionary<string, JsonElement> Json, Dictionary<string, JsonElement> Quiet, Dictionary<string, string> Text);
