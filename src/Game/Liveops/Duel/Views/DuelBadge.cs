namespace Kestrane.Ombrix;

/// <summary>
/// The duel as a badge: two chains of beads climb around both faces, and the first at the flag wins. The player can follow it while building. When
/// it is decided, the winner wears a crown.
/// </summary>
public sealed class DuelBadge : Sticker
{
    public const int BEADS = 6;
    private static readonly Color none = new(90, 112, 70);

    [SceneData] internal List<Image> own = [], other = [];
    [SceneData] internal Rect ring = null!, wins = null!;
    [SceneData] internal Label stepsCounter = null!;
    [SceneData] internal Button infoButton = null!;
    [SceneData] internal Card player = null!, rival = null!;
    [SceneData] internal Image flag = null!, ownCrown = null!, otherCrown = null!;

    private readonly Dictionary<Image, Color> colors = [];

    /// <summary>The badge shakes when the rival is about to win.</summary>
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

    /// <summary>The wins so far, out of those that lead to the grand prize.</summary>
    public void UpdateEventProgress(int wins, int targetWins)
    {
        stepsCounter.Text = $"{wins}/{targetWins}";
        this.wins.SceneObject.SetActive(targetWins > 0);
    }

    /// <param name="isWon">Null while there is no result to be seen.</param>
    public void ShowResult(bool? isWon)
    {
        flag.SceneObject.SetActive(isWon == null);
        ownCrown.SceneObject.SetActive(isWon == true);
        otherCrown.SceneObject.SetActive(isWon == false);
    }

    protected override void SetButtons(bool areInteractable)
    {
        base.SetButtons(areInteractable);
        infoButton.IsInteractable = areInteractable;
    }

    /// <param name="avatar">Null while there is no rival.</param>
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
