namespace Kestrane.Ombrix;

/// <summary>One dot for each thing that is to be opened, and the grand prize behind the last one.</summary>
public sealed class PinataMap : Component
{
    private const float NOW = 1.35f;

    public static readonly Color Ahead = new(255, 255, 255, 90);
    private static readonly Color here = new(255, 214, 92);

    /// <summary>More than there are.</summary>
    [SceneData] internal List<Image> dots = [];
    [SceneData] internal Image chest = null!;

    /// <summary>Says what is in the chest, when that is pressed.</summary>
    [SceneData] internal Tooltip grandPrize = null!;

    private int current, count;

    public void Render(int current, int count)
    {
        for (int i = 0; i < dots.Count; i++)
            dots[i].SceneObject.SetActive(i < count);
        (this.current, this.count) = (0, count);
        while (this.current < current)
            Complete();
        GoTo(current);
    }

    public async Task RenderGrandPrize(IReadOnlyDictionary<string, object?>? content)
    {
        chest.SceneObject.SetActive(content != null);
        if (content != null)
            await grandPrize.Render(new Dictionary<string, object?> { ["prizes"] = content });
    }

    public void GoTo(int next)
    {
        current = next;
        for (int i = 0; i < dots.Count; i++)
        {
            dots[i].Color = i == next ? here : Ahead;
            dots[i].SetScale(i == next ? NOW : 1f);
        }
    }

    /// <summary>What hangs there now is open.</summary>
    public void Complete()
    {
        if (current < dots.Count)
        {
            dots[current].SetScale(1f);
            dots[current].Transform.Find("tick")?.PopIn();
        }

        if (++current == count)
        {
            chest.Picture = Host.Assets.GetPicture("chestGoldOpen");
            chest.Beat();
        }
    }
}
