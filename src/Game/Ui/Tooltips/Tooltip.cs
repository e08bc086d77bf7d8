namespace Kestrane.Ombrix;

/// <summary>A bubble that tells more about what was tapped: pictures, prizes, and perhaps a page to read on.</summary>
public class Tooltip : Component, IReleaseImages, IShowsPictures
{
    /// <summary>The key of what it says in words.</summary>
    public const string WORDS = "description";

    /// <summary>Above what it tells of, or below.</summary>
    private const float DISTANCE = 10f;

    [SceneData] internal Image? picture;
    [SceneData] internal Label? words;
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

    /// <summary>Puts it over something, or below it where there is no room above.</summary>
    public void PointAt(Component what) => this.At(StayOnScreen.IsHigh(what) ? Spot.Bottom : Spot.Top, y: -DISTANCE);

    /// <summary>Done when all of it can be seen.</summary>
    public virtual async Task Render(Dictionary<string, object?> data)
    {
        Picture?[] pictures = await this.ShowPictures(data.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>);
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
