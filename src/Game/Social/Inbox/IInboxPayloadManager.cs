using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Handles the inbox entries of one type. The inbox finds all managers that implement this interface.</summary>
public interface IInboxPayloadManager
{
    /// <summary>The "entry_type" of the entries.</summary>
    string PayloadType { get; }
    InboxPayloadProvider PayloadProvider => new();

    /// <summary>Removes an answered entry from the inbox, by its id. Set by the inbox.</summary>
    Action<string>? RemoveItem { get; set; }

    void OnItemTapped(string entryId, InboxPayload inboxPayload);

    /// <summary>The level from which the player can answer these entries.</summary>
    int GetStartingLevelAvailable() => 0;
}
