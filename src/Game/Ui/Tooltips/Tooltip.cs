namespace Kestrane.Ombrix;

/// <summary>A bubble with details about the tapped element: pictures, prizes, and perhaps a link.</summary>
public class Tooltip : Component, ICover, IReleaseImages, IShowsPictures
{
    public const string WORDS = "description";

    private const float DISTANCE = 10f;

    [SceneData] internal Image? picture;
    [SceneData] internal Label? words;
    [SceneData] internal PrizePanel? prizePanel;
    [SceneData] internal Button? tooltipButton;

    /// <summary>Opens the page that the data name.</summary>
    [SceneData] internal RedirectButton? urlButton;

    private double shownSince;

    public override void Enabled()
    {
        base.Enabled();
        shownSince = Clock.RealTime;
    }

    /// <summary>Closes the bubble at the next tap anywhere. The second click of a double click isn't one: the first has opened the bubble.</summary>
    public override void Update(float deltaTime)
    {
        if (Host.Input.PointerWentUp && Clock.RealTime > shownSince && !Host.Input.IsSecondClick)
            this.Hide();
    }

    /// <summary>Places the bubble above an element, or below it where there is no room.</summary>
    public void PointAt(Component what)
    {
        this.At(StayOnScreen.IsHigh(what) ? Spot.Bottom : Spot.Top, y: -DISTANCE);
        SceneObject.Get<StayOnScreen>()?.Subject = what;
    }

    /// <summary>Completes when all of it is visible.</summary>
    public virtual async Task Render(Dictionary<string, object?> data)
    {
        Picture?[] pictures = await this.ShowPictures(PicturePlaces.ImagesOf(data));
        bool hasContent = pictures.Any(picture => picture != null);
        picture?.SceneObject.SetActive(hasContent);
        if (words.Exists())
        {
            words.Text = data.GetValueOrDefault(WORDS) as string ?? "";
            words.SceneObject.SetActive(words.Text.Length > 0);
        }

        if (prizePanel.Exists() && data.GetValueOrDefault("prizes") is IReadOnlyDictionary<string, object?> prizes)
        {
            await prizePanel.Render(prizes);
            hasContent = true;
        }
        else
            prizePanel?.CloseAllPrizes();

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
