using System.Text.Json;

namespace Kestrane.Server;

/// <summary>The settings as people write them: JSON values, and plain texts.</summary>
internal sealed record TitleDataFile(Dictionary<string, JsonElement> Json, Dictionary<string, string> Text);
