using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Shows how many islands are left until the next character.</summary>
public sealed class CharacterUnlockBadge : Component
{
    [SceneData] internal Label tillUnlockText = null!;
    [SceneData] internal Card characterTab = null!;

    /// <summary>Reads "remain", the number of islands to build, and the data for the card.</summary>
    public void Render(IReadOnlyDictionary<string, object?> data)
    {
        characterTab.Render(data).Forget("Showing the next character on its tab");
        string remain = Convert.ToString(data["remain"], CultureInfo.InvariantCulture)!;
        tillUnlockText.Text = remain == "1" ? "Complete this island to unlock" : $"Next unlock in {remain} more islands";
    }
}
