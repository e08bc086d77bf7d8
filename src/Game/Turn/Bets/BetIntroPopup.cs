namespace Kestrane.Ombrix;

/// <summary>Explains bets, and shows some that the player can choose now.</summary>
public sealed class BetIntroPopup : PopUp
{
    [SceneData] internal IReadOnlyList<(Component Card, Label Value)> bets = [];

    /// <param name="possible">The available bets, the smallest first. The largest is always shown.</param>
    public void Render(IReadOnlyList<int> possible)
    {
        int[] shown = [.. possible.Take(bets.Count - 1), .. possible.Skip(bets.Count - 1).TakeLast(1)];
        foreach ((int i, (Component card, Label value)) in bets.Index())
        {
            card.SceneObject.SetActive(i < shown.Length);
            if (i < shown.Length)
                value.Text = $"x{shown[i]}";
        }
    }
}
