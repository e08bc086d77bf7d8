using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>How the game goes.</summary>
public sealed class GuessingInfoPopup : PopUp
{
    [SceneData] internal Label levelsText = null!;

    /// <summary>The player wants to know her chances.</summary>
    public readonly SceneEvent OnOdds = new();

    /// <summary>The game is played on the golden stage, or on the usual one.</summary>
    public readonly SceneEvent OnVip = new(), OnRegular = new();

    public void Render(int levels, bool isVip = false)
    {
        (isVip ? OnVip : OnRegular).Raise();
        levelsText.Text = string.Create(CultureInfo.InvariantCulture, $"{levels} rounds to the grand prize.");
    }
}
