/*
 * Switches the entry popup between the two boards before the base class fills in the score, timer
 * and view.
 */
namespace Kestrane.Ombrix;

/// <summary>Leads to the picnic, by day or in the golden evening.</summary>
public sealed class DiceEventEntryPopup : GaePopup
{
    internal const string GOAL = "Roll your way to the cake!";
    private const string GOLDEN_GOAL = "Walk on over golden tiles!";

    [SceneData] internal Component bgRegular = null!, bgGolden = null!;

    public Task Render(int amount, Timer timer, EntryPopupViewModel entryPopupViewModel, bool isGolden)
    {
        this.ShowGround(isGolden, page);
        goal.Text = isGolden ? GOLDEN_GOAL : GOAL;
        // Both sets are switched on each call, so the popup can change from either board to the
        // other.
        bgRegular.SceneObject.SetActive(!isGolden);
        bgGolden.SceneObject.SetActive(isGolden);
        return Render(amount, timer, entryPopupViewModel);
    }
}
