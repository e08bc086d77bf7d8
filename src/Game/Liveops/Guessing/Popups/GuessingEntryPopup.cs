using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Announces the game that a ticket opens, with its rules. The player can't close it without playing.</summary>
public sealed class GuessingEntryPopup : PopUp
{
    [SceneData] internal PrizePanel grandPrize = null!;
    [SceneData] internal Label levelsText = null!;

    /// <summary>Raised with the stage on which the game is played: the golden one, or the usual one.</summary>
    public readonly SceneEvent OnVip = new(), OnRegular = new();

    public async Task Render(
        IReadOnlyDictionary<string, object?> grandPrizes, int levels, bool isVip = false, IReadOnlyList<Dictionary<string, object?>>? images = null)
    {
        (isVip ? OnVip : OnRegular).Raise();
        levelsText.Text = string.Create(
            CultureInfo.InvariantCulture, $"{levels} right guesses win the grand prize. A wrong one may lose it all, so go home in time!");
        await this.ShowPictures(images);
        await grandPrize.Render(grandPrizes);
    }

    public override void OnNavigation()
    {
    }
}
