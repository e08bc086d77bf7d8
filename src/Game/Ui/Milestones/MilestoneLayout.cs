namespace Kestrane.Ombrix;

/// <summary>A plate at the end of its part of a track, which is as long as the root.</summary>
/// <param name="size">The plate of the next milestone. The others are smaller.</param>
/// <param name="covers">The elements over the ends of the track.</param>
internal abstract class MilestoneLayout(float size, float restScale, IReadOnlyList<Rect> covers) : CanvasLayout<Milestone>
{
    protected Rect AddPlate(Rect root, Milestone milestone)
    {
        Rect place = root.Area().Sized(size, size);
        milestone.plate = place.Area().Sized(size, size).At(Spot.Middle).With<CanvasGroup>();
        (milestone.restScale, milestone.covers, milestone.goneAt, milestone.seenAt) = (restScale, covers, size * 0.5f, size * 0.9f);
        Image plate = milestone.plate.PrizePlate(size, out milestone.prizePanel).At(Spot.Middle);
        milestone.OnShowTooltip.Add(milestone.prizePanel.ShowTooltip);
        milestone.level = plate.Text("", Look.Number).At(Spot.Middle, y: 2f).Hidden();

        Image tick = plate.Image("tick").Sized(size * 0.5f, size * 0.5f).At(Spot.TopRight, size * -0.1f, size * -0.08f).PopsIn().Hidden();
        milestone.OnRender.Add(() => Show(hasPrize: true, isDone: false));
        milestone.OnComplete.Add(() => Show(hasPrize: true, isDone: true));
        milestone.OnClose.Add(() => Show(hasPrize: false, isDone: false));
        return place;

        void Show(bool hasPrize, bool isDone)
        {
            milestone.level.SceneObject.SetActive(!hasPrize);
            tick.SceneObject.SetActive(isDone);
            if (!hasPrize)
                milestone.prizePanel.CloseAllPrizes();
        }
    }
}
