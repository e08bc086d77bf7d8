namespace Kestrane.Tolvik;

/// <summary>The sender and text of an inbox entry. Features derive from it to add more.</summary>
public class InboxPayload
{
    public string addresser_id { get; set; } = "";

    /// <summary>The title: usually the sender's name, as they wrote it.</summary>
    public string subject { get; set; } = "";
    public string message { get; set; } = "";

    /// <summary>A picture's name or web address.</summary>
    public string avatar_url { get; set; } = "";

    /// <summary>The player can answer the entry now.</summary>
    public bool isAvailable { get; set; }

    /// <summary>The level from which the player can answer the entry.</summary>
    public int unlockLevel { get; set; }

    public virtual Dictionary<string, object?> ToDictionary() => new()
    {
        ["addresser_id"] = addresser_id,
        ["subject"] = subject,
        ["message"] = message,
        ["avatar_url"] = avatar_url,
        ["isAvailable"] = isAvailable,
        ["unlockLevel"] = unlockLevel
    };
}
