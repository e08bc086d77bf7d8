namespace Kestrane.Ombrix;

/// <summary>The partners' island, with a plot for each house. The camera shows all of them, or one from near.</summary>
public sealed class PartnersMeadow : Component
{
    [SceneData] internal StageView stage = null!;
    /// <summary>The area for the middles of the plots.</summary>
    private const float WIDTH = 9.4f, DEPTH = 14f, BACK = 7.5f;

    /// <summary>The number of plots beside or behind each other that fit in full size. If there are more, all become smaller.</summary>
    private const float LARGE_PLOTS = 2f;

    [SceneData] internal Func<int, PartnersPlot> make = null!;
    [SceneData] internal List<PartnersPlot> plots = [];

    /// <summary>Lays out a number of plots in rows. The more there are, the smaller they get.</summary>
    public void Divide(int count)
    {
        while (plots.Count > count)
        {
            plots[^1].SceneObject.Destroy();
            plots.RemoveAt(plots.Count - 1);
        }

        while (plots.Count < count)
            plots.Add(make(plots.Count));

        int columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt(count))), rows = (count + columns - 1) / columns;
        foreach ((int i, PartnersPlot plot) in plots.Index())
        {
            int row = i / columns, inRow = Math.Min(columns, count - row * columns);
            plot.Standing(WIDTH / columns * (i % columns - (inRow - 1) / 2f), 0f, BACK - DEPTH / rows * (row + 0.5f));
            plot.SetScale(Math.Min(1f, LARGE_PLOTS / Math.Max(columns, rows)));
        }
    }

    /// <summary>Moves the camera to a plot, or back to all of them. Ends when it has arrived.</summary>
    public Task LookAt(PartnersPlot? focused)
    {
        foreach (PartnersPlot plot in plots)
        {
            plot.view.Priority = plot == focused ? 1 : -1;
            plot.sign.IgnoresPresses = focused != null;
            _ = plot.sign.FadeTo(focused == null ? 1f : 0f, PartnersPlot.GLIDE_SECONDS / 2f);
            plot.StandBack(isNear: plot == focused, isAside: focused != null && plot != focused);
        }

        return Clock.GameDelay(PartnersPlot.GLIDE_SECONDS, UntilDestroyed);
    }
}
