namespace Kestrane.Ombrix;

/// <summary>Shows prizes, with a button to take them. The popup's caller grants them.</summary>
public class RewardClaimPopup : PopUp
{
    [SceneData] internal PrizePanel prizepanel = null!;
    [SceneData] internal Image? image, extraImage;
    [SceneData] internal Button claim = null!;
    [SceneData] internal Label? headerTMP, bodyTMP;

    /// <summary>The text on the ribbon, which is the header of some popups.</summary>
    [SceneData] internal Label? ribbonText;

    /// <summary>The header for callers that have none.</summary>
    [SceneData] internal string usualHeader = "";

    /// <summary>Explains the prize, if its picture doesn't.</summary>
    [SceneData] internal Label? prizeWords;

    /// <summary>Whether the back key closes the popup.</summary>
    [SceneData] internal bool allowNativeBackAction;

    public readonly SceneEvent OnClaimClick = new(), OnExtraImage = new();

    public async Task Render(
        IReadOnlyDictionary<string, object?> prizes, Picture? sprite = null, bool activeExtraImage = false,
        IReadOnlyList<Dictionary<string, object?>>? dynamicImages = null, string? header = null, string? body = null)
    {
        await this.ShowPictures(dynamicImages);
        if (headerTMP.Exists())
            headerTMP.Text = string.IsNullOrEmpty(header) ? usualHeader : header;
        if (bodyTMP.Exists())
        {
            bodyTMP.Text = body ?? "";
            bodyTMP.SceneObject.SetActive(body != null);
        }
        if (image.Exists())
        {
            image.Picture = sprite ?? image.Picture;
            image.SceneObject.SetActive(image.Picture != null);
        }
        if (activeExtraImage)
        {
            OnExtraImage.Raise();
            extraImage?.Show();
        }
        if (prizeWords.Exists())
        {
            prizeWords.Text = body == null ? PrizeWords.FindForOnly(prizes) : "";
            prizeWords.SceneObject.SetActive(prizeWords.Text != "");
        }
        await prizepanel.Render(prizes);
    }

    public void Render(
        IReadOnlyDictionary<string, long> prizes, Picture? sprite = null,
        IReadOnlyList<Dictionary<string, object?>>? dynamicImages = null, string? header = null, string? body = null) =>
        Render(prizes.ToDictionary(prize => prize.Key, prize => (object?)prize.Value), sprite, false, dynamicImages, header, body)
            .Forget("Showing a reward");

    public override void Started()
    {
        base.Started();
        claim.OnClick.Add(OnClaimClick.Raise);
    }

    public override void OnNavigation()
    {
        if (allowNativeBackAction)
            base.OnNavigation();
    }

    public override void Disabled()
    {
        base.Disabled();
        prizepanel.ReleaseImages();
    }
}
