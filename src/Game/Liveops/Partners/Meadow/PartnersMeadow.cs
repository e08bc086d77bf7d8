namespace Kestrane.Ombrix;

/// <summary>The island of the partners: four plots, seen together or one from near.</summary>
public sealed class PartnersMeadow : Component
{
    [SceneData] internal StageView stage = null!;
    [SceneData] internal List<PartnersPlot> plots = [];

    /// <summary>Glides to one plot, or back to all of them. Ends when it is there.</summary>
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
