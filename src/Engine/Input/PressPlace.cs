namespace Kestrane.Engine;

/// <summary>What lies at a point of the window, as far as presses go.</summary>
/// <param name="Met">The first thing that takes a press, on a canvas or in the world behind them all.</param>
/// <param name="Over">
/// A scroll view that lies over that. Between the things that it holds, presses go through it; only movements are its own.
/// </param>
internal readonly record struct PressPlace(SceneObject? Met, ScrollView? Over)
{
    public bool IsSomewhere => Met is not null || Over is not null;
}
