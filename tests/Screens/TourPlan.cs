using Kestrane.Stage;

namespace Kestrane.Screens;

/// <summary>Where the pictures go, and of which views; no name means all.</summary>
/// <param name="Moments">That many of each view in one picture; 0 for a view at rest.</param>
/// <param name="From">Seconds of the first and the last of them; without a last one, until the view has moved in.</param>
/// <param name="Share">Which of the <paramref name="Shares"/> into which all views are dealt.</param>
/// <param name="IsOther">Uses the second world; see <see cref="OtherWorld"/>.</param>
internal sealed record TourPlan(
    string Folder, IReadOnlyList<string> Names, Vector2 WindowSize, int Moments, float From, float? To, FilmTime Time, int Share, int Shares,
    bool IsOther = false)
{
    public IEnumerable<string> ChooseFrom(IEnumerable<string> views) =>
        views.Where(Includes).Where((_, place) => place % Shares == Share);

    private bool Includes(string view) =>
        Names.Count == 0 || Names.Any(name => view.Contains(name, StringComparison.OrdinalIgnoreCase));
}
