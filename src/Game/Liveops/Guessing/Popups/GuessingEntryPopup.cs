namespace Kestrane.Ombrix;

/// <summary>A ticket was won: says which game it opens. There is no way out but to play.</summary>
public sealed class GuessingEntryPopup : PopUp
{
    [SceneData] internal PrizePanel grandPrize = null!;

    public Task Render(IReadOnlyDictionary<string, object?> grandPrizes) => grandPrize.Render(grandPrizes);

    public override void OnNavigation()
    {
    }
}
