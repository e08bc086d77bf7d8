using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Explains the game.</summary>
public sealed class GuessingInfoPopup : PopUp
{
    [SceneData] internal Label levelsText = null!;

    /// <summary>Raised when the player asks for the odds.</summary>
    public readonly SceneEvent OnOdds = new();

    /// <summary>Raised with the stage on which the game is played: the golden one, or the usual one.</summary>
    public readonly SceneEvent OnVip = new(), OnRegular = new();

    public void Render(int levels, bool isVip = false)
    {
        (isVip ? OnVip : OnRegular).Raise();
        levelsText.Text = string.Create(CultureInfo.InvariantCulture, $"{levels} rounds to the grand prize.");
    }
}
