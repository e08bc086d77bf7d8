using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Shows the grand prize for taking every section of an offer, and the progress towards it.</summary>
public sealed class MultiOfferGrandPrizePanel : Component, IShowsPictures
{
    [SceneData] internal PrizePanel prizePanel = null!;

    /// <summary>Shown only if the offer asks for a progress counter.</summary>
    [SceneData] internal Component? counterPanel;
    [SceneData] internal Label? progressCounter;
    [SceneData] internal string progressTextFormat = "{0}/{1}";
    [SceneData] internal float beforeGrantDelay, afterGrantDelay;

    public readonly SceneEvent OnUnlocking = new(), OnGranted = new();

    /// <summary>Raised with the number of taken sections and of all sections.</summary>
    public readonly SceneEvent<(int Taken, int All)> OnProgressUpdated = new();

    public bool ShowProgressCounter { get; private set; }

    public async Task Render(IReadOnlyDictionary<string, object?> storeItem, int currentProgress, int totalItems)
    {
        ShowProgressCounter = storeItem.GetValueOrDefault("show_progress_counter") is true;
        counterPanel?.SceneObject.SetActive(ShowProgressCounter);
        UpdateProgress(currentProgress, totalItems);
        this.Show();
        await this.ShowPictures(PicturePlaces.ImagesOf(storeItem));
        if (storeItem.GetValueOrDefault("prizes") is IReadOnlyDictionary<string, object?> prizes)
            await prizePanel.Render(prizes);
    }

    public void TogglePanel(bool isActive) => SceneObject.SetActive(isActive);

    public void UpdateProgress(int current, int total)
    {
        if (!ShowProgressCounter)
            return;

        int taken = Math.Min(current, total);
        if (progressCounter.Exists())
            progressCounter.Text = string.Format(CultureInfo.InvariantCulture, progressTextFormat, taken, total);
        OnProgressUpdated.Raise((taken, total));
    }

    public async Task ShowUnlocking()
    {
        await Clock.GameDelay(beforeGrantDelay, UntilDestroyed);
        OnUnlocking.Raise();
    }

    public async Task FinishGranting()
    {
        OnGranted.Raise();
        await Clock.GameDelay(afterGrantDelay, UntilDestroyed);
    }
}
