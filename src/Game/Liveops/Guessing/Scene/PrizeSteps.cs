namespace Kestrane.Ombrix;

/// <summary>Prizes that follow each other. Those that are won have a tick; the next one and the last one are large.</summary>
internal sealed class PrizeSteps : Component
{
    private const float REST = 0.69f;
    private const float GROW_SECONDS = 0.35f;

    private readonly List<(Image Plate, PrizePanel Prize, Image Tick)> steps = [];
    private int reached;

    public int Count => steps.Count;

    public Image AddStep(IReadOnlyDictionary<string, object?> prize, float size)
    {
        Image plate = this.PrizePlate(size, out PrizePanel panel);
        panel.Render(prize).Forget("Showing the prize of the next guess");
        Image tick = plate.Image("stickerGreen").Fill(-4f).PopsIn().Hidden();
        tick.Image("tick").Sized(size * 0.62f, size * 0.62f).At(Spot.Middle, y: 2f);
        steps.Add((plate, panel, tick));
        return plate;
    }

    public void Render(int reached)
    {
        this.reached = reached;
        for (int i = 0; i < steps.Count; i++)
        {
            steps[i].Plate.SetScale(i == reached || i == steps.Count - 1 ? 1f : REST);
            if (i < reached)
                Tick(i);
        }
    }

    /// <summary>Ticks the next prize off, and enlarges the one after it.</summary>
    public async Task GoOn()
    {
        Tick(reached);
        await steps[reached].Plate.Transform.ScaleTo(REST, GROW_SECONDS, Curve.OutBack);
        if (++reached < steps.Count)
            await steps[reached].Plate.Transform.ScaleTo(1f, GROW_SECONDS, Curve.OutBack);
    }

    private void Tick(int index)
    {
        steps[index].Prize.Hide();
        steps[index].Tick.PopIn();
    }
}
