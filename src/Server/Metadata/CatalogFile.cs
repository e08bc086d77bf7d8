using System.Text.Json;

namespace Kestrane.Server;

/// <summary>The catalog as the content describes it.</summary>
internal sealed record CatalogFile(
    List<CatalogFile.Item> Collectables, List<CatalogFile.Day> Calendar, List<CatalogFile.Character> Characters, List<CatalogFile.Item> Items)
{
    internal sealed record Item(string Id, string Name, string Class = "PackBundle", JsonElement? Data = null)
    {
        public Dictionary<string, uint> Grants { get; init; } = [];
        public List<string> Contains { get; init; } = [];

        /// <summary>The item's tags. For goods, the first one is their section of the store.</summary>
        public List<string> Tags { get; init; } = [];
    }

    /// <param name="Backup">The id of the item that is given if the player can't get this one.</param>
    /// <param name="AfterDays">Above 0, the bucket isn't one of those that take turns. It welcomes players who were away for this many days.</param>
    internal sealed record Day(string Track, string Bucket, int Number, string Backup = "", int AfterDays = 0)
    {
        public Dictionary<string, uint> Grants { get; init; } = [];
        public List<string> Contains { get; init; } = [];
    }

    internal sealed record Character(string Id, string Name, string Model, string Page, string Picture)
    {
        public Dictionary<string, uint> Grants { get; init; } = [];

        /// <summary>Pictures for the character's page, and for the popups and the badge while players can win the character.</summary>
        public List<JsonElement> Images { get; init; } = [];
    }
}
