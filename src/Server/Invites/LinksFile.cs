namespace Kestrane.Server;

/// <summary>Links that bring a present.</summary>
internal sealed record LinksFile(List<LinksFile.Link> Links)
{
    /// <param name="Prize">The catalog's item.</param>
    internal sealed record Link(
        string Id, string Token, string Destination, string Prize, string MultipliersId = "", DateTimeOffset? Start = null,
        DateTimeOffset? End = null)
    {
        public bool IsOpen(DateTimeOffset now) => (Start ?? now) <= now && now <= (End ?? now);
    }
}
