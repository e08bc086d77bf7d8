using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Leads into a contest, and says how many others the player meets there.</summary>
public sealed class ContestEntryPopup : GaePopup
{
    [SceneData] internal Label title = null!, invitation = null!;

    /// <summary>With a {0} for "19 others".</summary>
    [SceneData] internal string words = "";

    /// <param name="rivals">On a board, without the player.</param>
    public void Tell(string name, int rivals)
    {
        title.Text = name;
        invitation.Text = string.Format(CultureInfo.InvariantCulture, words, rivals == 1 ? "another one" : $"{rivals} others");
    }
}
