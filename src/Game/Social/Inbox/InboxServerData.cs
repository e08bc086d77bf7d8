namespace Kestrane.Tolvik;

/// <summary>Null means that there are no entries.</summary>
public sealed record InboxServerData(List<InboxServerEntry>? Entries = null);
