using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Somebody would like to build a house with the player.</summary>
public sealed class PartnersInboxPayload : InboxPayload, IJsonOnDeserialized
{
    /// <summary>Servers that don't say it leave the answer to the moment in which the player accepts.</summary>
    public PartnersInboxPayload() => isAvailable = true;

    /// <summary>The run of the event.</summary>
    public string event_id { get; set; } = "";

    /// <summary>Both have a house left, as far as the server knew.</summary>
    [JsonIgnore]
    public bool HasRoom { get; private set; } = true;

    public override Dictionary<string, object?> ToDictionary() =>
        new(base.ToDictionary()) { ["event_id"] = event_id, ["isAvailable"] = isAvailable && HasRoom };

    void IJsonOnDeserialized.OnDeserialized() => HasRoom = isAvailable;
}
