using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Says how far it is to the next character that comes with an island.</summary>
public sealed class CharacterUnlockBadge : Component
{
    [SceneData] internal Label tillUnlockText = null!;
    [SceneData] internal Card characterTab = null!;

    /// <summary>Reads "remain", the islands that are still to be built, and what the card needs.</summary>
    public void Render(IReadOnlyDictionary<string, object?> data)
    {
        characterTab.Render(data).Forget("Showing who comes next");
        string remain = Convert.ToString(data["remain"], CultureInfo.InvariantCulture)!;
        tillUnlockText.Text = remain == "1" ? "Complete this island to unlock" : $"Next unlock in {remain} more islands";
    }
}
