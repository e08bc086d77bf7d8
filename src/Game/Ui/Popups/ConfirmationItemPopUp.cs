using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Asks whether to pay a price, or another question of that kind. Whoever opened it closes it.</summary>
public class ConfirmationItemPopUp : PopUp
{
    private const string DEFUALT_HEADER_TEXT = "Confirm";

    [SceneData] internal Label header = null!, price = null!;
    [SceneData] internal Button finalFinishButton = null!, closeFinishNowButton = null!;
    [SceneData] internal Image prizeIcon = null!;

    /// <summary>What the question is about: one picture, or all that is bought, with its amounts.</summary>
    [SceneData] internal Component picture = null!;
    [SceneData] internal PrizePanel prizes = null!;

    public readonly SceneEvent OnConfirmed = new(), OnCloseButton = new();

    /// <summary>Asks for a price. Done when the pictures are there.</summary>
    public async Task Render(
        long itemPrice, bool isInTutorial, string headerText, List<Dictionary<string, object?>>? prizesDynamicImages)
    {
        closeFinishNowButton.SceneObject.SetActive(!isInTutorial);
        await this.ShowPictures(prizesDynamicImages);

        Render(
            headerText.Length == 0 ? DEFUALT_HEADER_TEXT : headerText, Conversion.FormatNumber(itemPrice), enablePrizeIcon: true);
    }

    /// <summary>What the question is about, until it is answered.</summary>
    /// <param name="source">The name of one of the game's own pictures, or a web address.</param>
    public async Task ShowPicture(string source)
    {
        if (await Pictures.Of(Host).LoadSprite(source) is { } picture)
            await this.ShowPictures([new() { ["id"] = "question", ["imageSprite"] = picture }]);
    }

    /// <summary>All that is bought stands there in place of the picture, until the question is answered.</summary>
    public async Task ShowPrizes(IReadOnlyDictionary<string, object?> bought)
    {
        await prizes.Render(bought);
        TogglePicture(!prizes.IsShowingPrizes);
    }

    /// <summary>The price isn't always in gems.</summary>
    public void ShowCurrency(string code) => prizeIcon.Picture = Host.Assets.GetPicture(code);

    public void Render(string headerText, string priceText, bool enablePrizeIcon)
    {
        header.Text = headerText;
        price.Text = priceText;
        prizeIcon.SceneObject.SetActive(enablePrizeIcon);
    }

    public override void Enabled()
    {
        base.Enabled();
        finalFinishButton.OnClick.Add(Confirm);
        closeFinishNowButton.OnClick.Add(Cancel);
    }

    public override void Disabled()
    {
        base.Disabled();
        finalFinishButton.OnClick.Remove(Confirm);
        closeFinishNowButton.OnClick.Remove(Cancel);

        // The next question is about something else, and may have no picture of its own.
        TogglePicture(isShown: true);
        this.ShowPictures([]).Forget("Taking back the picture of what was asked about");
    }

    private void TogglePicture(bool isShown)
    {
        picture.SceneObject.SetActive(isShown);
        prizes.SceneObject.SetActive(!isShown);
    }

    private void Confirm()
    {
        isCloseButtonClick = false;
        OnConfirmed.Raise();
    }

    private void Cancel()
    {
        isCloseButtonClick = true;
        OnCloseButton.Raise();
    }
}
