namespace Kestrane.Tolvik;

/// <summary>Missing entries are none.</summary>
public sealed record InboxServerData(List<InboxServerEntry>? Entries = null);
