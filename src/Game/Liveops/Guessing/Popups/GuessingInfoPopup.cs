using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>How the game goes.</summary>
public sealed class GuessingInfoPopup : PopUp
{
    [SceneData] internal Label levelsText = null!;

    /// <summary>The player wants to know her chances.</summary>
    public readonly SceneEvent OnOdds = new();

    public void Render(int levels) => levelsText.Text = string.Create(CultureInfo.InvariantCulture, $"{levels} rounds to the grand prize.");
}
