namespace Kestrane.Ombrix;

/// <summary>The first three of a ranking.</summary>
public sealed class Podium : Component
{
    private const int MAX_DIGITS = 4;

    /// <summary>The first one, the second one, the third one.</summary>
    [SceneData] internal List<NamePlate> places = [];
    [SceneData] internal Animator motion = null!;

    /// <summary>Fewer than three leave their places empty.</summary>
    public void Render(IReadOnlyList<RankedPlayer> best)
    {
        for (int i = 0; i < places.Count; i++)
        {
            places[i].SceneObject.SetActive(i < best.Count);
            if (i < best.Count)
                places[i].Render(best[i].Name, Conversion.FormatNumber(best[i].Score, NumberFormat.Billion, MAX_DIGITS), best[i].Avatar);
        }
    }

    /// <summary>The third one comes first, the winner last.</summary>
    public void Rise() => motion.Play("Rise");
}
