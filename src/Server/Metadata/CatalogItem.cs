using System.Text.Json;

namespace Kestrane.Server;

/// <summary>An item as the game reads it.</summary>
/// <param name="CustomData">The text of a JSON object; null if the item has no data.</param>
public sealed record CatalogItem(
    string ItemId, string ItemClass, string DisplayName, string? CustomData, IReadOnlyList<string> Tags, CatalogBundle Bundle)
{
    /// <exception cref="InvalidDataException">The data aren't what items of this class need.</exception>
    internal T ReadData<T>()
    {
        try
        {
            return Json.Read<T>(CustomData ?? "{}");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"catalog.json, {ItemId}: {exception.Message}", exception);
        }
    }
}
