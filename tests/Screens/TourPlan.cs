using Kestrane.Stage;

namespace Kestrane.Screens;

/// <summary>Says of which views pictures are taken, and where they are saved. Without names, all views are drawn.</summary>
/// <param name="Moments">The number of moments of each view in one picture; 0 for a view at rest.</param>
/// <param name="From">The seconds of the first and the last moment. Without a last one, the moments end when the view has appeared.</param>
/// <param name="Share">The number of this process's share, of the <paramref name="Shares"/> into which all views are divided.</param>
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
