using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Answers the inbox's entries of one type. A manager that is one is found by itself.</summary>
public interface IInboxPayloadManager
{
    /// <summary>The entries' "entry_type".</summary>
    string PayloadType { get; }
    InboxPayloadProvider PayloadProvider => new();

    /// <summary>To be called with the id of an entry that is dealt with. The inbox listens.</summary>
    Action<string>? RemoveItem { get; set; }

    /// <summary>The player wants to answer.</summary>
    void OnItemTapped(string entryId, InboxPayload inboxPayload);

    /// <summary>From this level on she can.</summary>
    int GetStartingLevelAvailable() => 0;
}
