namespace Kestrane.Ombrix;

/// <summary>The first three players of a ranking.</summary>
public sealed class Podium : Component
{
    private const int MAX_DIGITS = 4;

    /// <summary>In the order of their ranks.</summary>
    [SceneData] internal List<NamePlate> places = [];
    [SceneData] internal Animator motion = null!;

    /// <summary>With fewer than three players, the other places stay empty.</summary>
    public void Render(IReadOnlyList<RankedPlayer> best)
    {
        places.ShowFirst(best.Count);
        foreach ((NamePlate place, RankedPlayer player) in places.Zip(best))
            place.Render(player.Name, Conversion.FormatNumber(player.Score, NumberFormat.Billion, MAX_DIGITS), player.Avatar);
    }

    /// <summary>Plays the animation, in which the third place rises first and the winner last.</summary>
    public void Rise() => motion.Play("Rise");
}
