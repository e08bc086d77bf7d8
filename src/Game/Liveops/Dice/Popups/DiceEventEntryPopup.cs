namespace Kestrane.Ombrix;

/// <summary>Leads to the picnic, by day or in the golden evening.</summary>
public sealed class DiceEventEntryPopup : GaePopup
{
    [SceneData] internal Component bgRegular = null!, bgGolden = null!;

    public Task Render(int amount, Timer timer, EntryPopupViewModel entryPopupViewModel, bool isGolden)
    {
        this.ShowGround(isGolden);
        bgRegular.SceneObject.SetActive(!isGolden);
        bgGolden.SceneObject.SetActive(isGolden);
        return Render(amount, timer, entryPopupViewModel);
    }
}
