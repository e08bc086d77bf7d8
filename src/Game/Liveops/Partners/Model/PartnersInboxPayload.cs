namespace Kestrane.Tolvik;

/// <summary>Somebody would like to build a house with the player.</summary>
public sealed class PartnersInboxPayload : InboxPayload
{
    /// <summary>The run of the event.</summary>
    public string event_id { get; set; } = "";

    public override Dictionary<string, object?> ToDictionary() => new(base.ToDictionary()) { ["event_id"] = event_id };
}
