namespace Kestrane.Tolvik;

/// <summary>Who has written, and what. Features with more to say derive from it.</summary>
public class InboxPayload
{
    public string addresser_id { get; set; } = "";

    /// <summary>The title: usually the sender's name, as they wrote it.</summary>
    public string subject { get; set; } = "";
    public string message { get; set; } = "";

    /// <summary>A picture's name or web address.</summary>
    public string avatar_url { get; set; } = "";

    /// <summary>The player can act on it now.</summary>
    public bool isAvailable { get; set; }

    /// <summary>From this level on.</summary>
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
