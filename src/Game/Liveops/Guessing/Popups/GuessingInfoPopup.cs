using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class GuessingInfoPopup : PopUp
{
    [SceneData] internal Label levelsText = null!;

    public readonly SceneEvent OnOdds = new();

    /// <summary>Raised with the stage on which the game is played: the golden one, or the usual one.</summary>
    public readonly SceneEvent OnVip = new(), OnRegular = new();

    public void Render(int levels, bool isVip = false)
    {
        (isVip ? OnVip : OnRegular).Raise();
        levelsText.Text = string.Create(CultureInfo.InvariantCulture, $"{levels} rounds to the grand prize.");
    }
}
