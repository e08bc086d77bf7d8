namespace Kestrane.Ombrix;

/// <summary>Asks whether to go home, and says what happens to the prizes so far. The close button continues the game.</summary>
public sealed class GuessingConfirmPopup : PopUp
{
    [SceneData] internal PrizePanel prizes = null!;
    [SceneData] internal Label words = null!;

    public void Render(bool isLoseItAll, IReadOnlyDictionary<string, object?> won)
    {
        words.Text = won.Count == 0 ? "You haven't won anything yet." : isLoseItAll ? "All this stays here." : "All this comes with you.";
        prizes.SceneObject.SetActive(won.Count > 0);
        prizes.Render(won).Forget("Showing the prizes of right guesses");
    }
}
