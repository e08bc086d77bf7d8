namespace Kestrane.Screens;

/// <summary>Where the pictures go, and of which views; no name means all.</summary>
/// <param name="Moments">That many of each view in one picture; 0 for a view at rest.</param>
/// <param name="From">Seconds of the first and the last of them; without a last one, until the view has moved in.</param>
internal sealed record TourPlan(
    string Folder, IReadOnlyList<string> Names, Vector2 WindowSize, int Moments, float From, float? To, FilmTime? Time)
{
    public bool Includes(string view) =>
        Names.Count == 0 || Names.Any(name => view.Contains(name, StringComparison.OrdinalIgnoreCase));
}
