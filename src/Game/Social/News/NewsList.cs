/*
 * Turns a missing list into an empty one for its readers.
 */
namespace Kestrane.Tolvik;

/// <summary>Latest first.</summary>
public sealed record NewsList(List<NewsItem>? News = null)
{
    public IReadOnlyList<NewsItem> Items => News ?? [];
}
