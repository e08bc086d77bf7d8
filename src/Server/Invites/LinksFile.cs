using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Links that bring a present.</summary>
internal sealed record LinksFile(List<LinksFile.Link> Links)
{
    /// <param name="Prize">The catalog's item.</param>
    /// <param name="Backup">Another one, for players who can't be given the first now.</param>
    /// <param name="Images">Pictures of the popup with the present, where they aren't the game's own.</param>
    internal sealed record Link(
        string Id, string Token, string Destination, string Prize, string MultipliersId = "", DateTimeOffset? Start = null,
        DateTimeOffset? End = null, string Backup = "", List<Dictionary<string, string>>? Images = null)
    {
        /// <summary>What the present holds, where it is kept with the link. The prize may then be gone from the catalog.</summary>
        internal PrizeBundle? Contents { get; init; }

        public bool IsOpen(DateTimeOffset now) => (Start ?? now) <= now && now <= (End ?? now);
    }
}
