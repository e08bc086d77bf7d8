namespace Kestrane.Ombrix;

/// <summary>
/// The duel in small: two chains climb around the rival's face, and whoever is first at the flag has won. Enough to go on building
/// with half an eye on it.
/// </summary>
public sealed class DuelBadge : Sticker
{
    public const int BEADS = 6;
    private static readonly Color none = new(90, 112, 70);

    [SceneData] internal List<Image> own = [], other = [];
    [SceneData] internal Rect ring = null!, wins = null!;
    [SceneData] internal Label stepsCounter = null!;
    [SceneData] internal Button infoButton = null!;
    [SceneData] internal Card rival = null!;

    private readonly Dictionary<Image, Color> colors = [];

    /// <summary>A rival who is about to win makes it restless.</summary>
    public void RenderProgress(DuelProgressData? progress)
    {
        ring.SceneObject.SetActive(progress != null);
        if (progress is not { TargetProgress: > 0 })
            return;

        Paint(own, (float)progress.PlayerProgress / progress.TargetProgress);
        Paint(other, (float)progress.BotProgress / progress.TargetProgress);
        if (progress.PresserPointReached && progress.PlayerProgress < progress.TargetProgress)
            ring.Beat();
    }

    /// <summary>So many wins of those that bring the grand prize.</summary>
    public void UpdateEventProgress(int wins, int targetWins)
    {
        stepsCounter.Text = $"{wins}/{targetWins}";
        this.wins.SceneObject.SetActive(targetWins > 0);
    }

    protected override void SetButtons(bool areInteractable)
    {
        base.SetButtons(areInteractable);
        infoButton.IsInteractable = areInteractable;
    }

    /// <param name="avatar">Nobody while there is no rival.</param>
    public void ShowRival(string? avatar)
    {
        rival.SceneObject.SetActive(avatar != null);
        if (avatar != null)
            rival.ShowFace(avatar);
    }

    private void Paint(List<Image> beads, float share)
    {
        for (int i = 0; i < beads.Count; i++)
        {
            colors.TryAdd(beads[i], beads[i].Color);
            Color color = i < share * beads.Count ? colors[beads[i]] : none;
            if (color != none && beads[i].Color == none)
                beads[i].Beat();
            beads[i].Color = color;
        }
    }
}
