namespace Kestrane.Ombrix;

/// <summary>Asks whether to go home, and says what happens to the prizes so far. The close button continues the game.</summary>
public sealed class GuessingConfirmPopup : PopUp
{
    private const float PALE = 0.35f;

    [SceneData] internal PrizePanel prizes = null!;
    [SceneData] internal Label title = null!, words = null!;

    public void Render(bool isLoseItAll, IReadOnlyDictionary<string, object?> won)
    {
        // Prizes that stay behind must not look like those that come along.
        bool areLost = isLoseItAll && won.Count > 0;
        title.Text = areLost ? "Lose it all?" : "Go home?";
        words.Style = areLost ? Look.Strong with { Color = Paint.Red } : Look.Body;
        prizes.WithOne<CanvasGroup>().Alpha = areLost ? PALE : 1f;
        words.Text = won.Count == 0 ? "You haven't won anything yet." : isLoseItAll ? "You leave without all this!" : "All this comes with you.";
        prizes.SceneObject.SetActive(won.Count > 0);
        prizes.Render(won).Forget("Showing the prizes of right guesses");
    }
}
