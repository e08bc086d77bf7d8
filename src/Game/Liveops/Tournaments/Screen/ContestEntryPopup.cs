using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Leads into a contest, and shows the number of rivals.</summary>
public sealed class ContestEntryPopup : GaePopup
{
    [SceneData] internal Label invitation = null!;

    /// <summary>A format with {0} for a text such as "19 others".</summary>
    [SceneData] internal string words = "";

    /// <param name="rivals">The number of players on a leaderboard, without the player.</param>
    public void Tell(string name, int rivals)
    {
        Name(name);
        invitation.Text = string.Format(CultureInfo.InvariantCulture, words, rivals == 1 ? "one other" : $"{rivals} others");
    }
}
