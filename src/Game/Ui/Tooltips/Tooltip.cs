namespace Kestrane.Ombrix;

/// <summary>A bubble that tells more about what was tapped: pictures, prizes, and perhaps a page to read on.</summary>
public class Tooltip : Component, IReleaseImages, IShowsPictures
{
    [SceneData] internal PrizePanel? prizePanel;
    [SceneData] internal Button? tooltipButton;

    /// <summary>Leads to the page that the data name.</summary>
    [SceneData] internal RedirectButton? urlButton;

    private double shownSince;

    public override void Enabled()
    {
        base.Enabled();
        shownSince = Clock.RealTime;
    }

    /// <summary>The next tap ends it, wherever that is.</summary>
    public override void Update(float deltaTime)
    {
        if (Host.Input.PointerWentUp && Clock.RealTime > shownSince)
            this.Hide();
    }

    /// <summary>Done when all of it can be seen.</summary>
    public virtual async Task Render(Dictionary<string, object?> data)
    {
        Picture?[] pictures = await this.ShowPictures(data.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>);
        bool hasContent = pictures.Any(picture => picture != null);

        if (prizePanel.Exists() && data.GetValueOrDefault("prizes") is IReadOnlyDictionary<string, object?> prizes)
        {
            await prizePanel.Render(prizes);
            hasContent = true;
        }

        if (urlButton.Exists())
        {
            urlButton.baseAddress = hasContent ? data.GetValueOrDefault("tooltipButtonUrl") as string ?? "" : "";
            urlButton.SceneObject.SetActive(urlButton.baseAddress.Length > 0);
        }
        if (tooltipButton.Exists())
            tooltipButton.IsInteractable = hasContent;
    }

    public void ReleaseImages()
    {
        this.ReleasePictures();
        prizePanel?.ReleaseImages();
    }
}
