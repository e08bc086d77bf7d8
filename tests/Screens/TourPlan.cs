namespace Kestrane.Screens;

/// <summary>Where the pictures go, and of which views; no name means all.</summary>
internal sealed record TourPlan(string Folder, IReadOnlyList<string> Names, Vector2 WindowSize)
{
    public bool Includes(string view) =>
        Names.Count == 0 || Names.Any(name => view.Contains(name, StringComparison.OrdinalIgnoreCase));
}
