using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>All links with a present.</summary>
internal sealed record LinksFile(List<LinksFile.Link> Links)
{
    /// <param name="Prize">The id of the catalog item with the present.</param>
    /// <param name="Backup">The id of another item, for players who can't get the first one now.</param>
    /// <param name="Images">Pictures for the popup with the present that replace the game's own.</param>
    internal sealed record Link(
        string Id, string Token, string Destination, string Prize, string MultipliersId = "", DateTimeOffset? Start = null,
        DateTimeOffset? End = null, string Backup = "", List<Dictionary<string, string>>? Images = null)
    {
        /// <summary>The present itself, if it is stored with the link. It can then be given even if the catalog no longer has the item.</summary>
        internal PrizeBundle? Contents { get; init; }

        public bool IsOpen(DateTimeOffset now) => (Start ?? now) <= now && now <= (End ?? now);
    }
}
