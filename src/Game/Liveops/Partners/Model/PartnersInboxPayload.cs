using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A request from another player to build a house together.</summary>
public sealed class PartnersInboxPayload : InboxPayload, IJsonOnDeserialized
{
    /// <summary>Available by default: with servers that don't send it, availability is decided when the player accepts.</summary>
    public PartnersInboxPayload() => isAvailable = true;

    /// <summary>The id of the event's run.</summary>
    public string event_id { get; set; } = "";

    /// <summary>Both players had a house left when the server sent the request.</summary>
    [JsonIgnore]
    public bool HasRoom { get; private set; } = true;

    /// <summary>The message tells when the friend was last active, and not what they ask for.</summary>
    [JsonIgnore]
    public bool TellsActivity { get; set; }

    public override Dictionary<string, object?> ToDictionary() =>
        new(base.ToDictionary()) { ["event_id"] = event_id, ["isAvailable"] = isAvailable && HasRoom, ["tellsActivity"] = TellsActivity };

    void IJsonOnDeserialized.OnDeserialized() => HasRoom = isAvailable;
}
