using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Asks the player to confirm a price, or to answer another question. The caller closes the popup.</summary>
public class ConfirmationItemPopUp : PopUp
{
    private const string DEFUALT_HEADER_TEXT = "Confirm";

    /// <summary>How far around the button a press still counts as one in the same place.</summary>
    private const float MARGIN = 40f;

    [SceneData] internal Label header = null!, price = null!;
    [SceneData] internal Button finalFinishButton = null!, closeFinishNowButton = null!;
    [SceneData] internal Image prizeIcon = null!;

    /// <summary>The subject of the question: one picture, or all items with their amounts.</summary>
    [SceneData] internal Component picture = null!;
    [SceneData] internal PrizePanel prizes = null!;

    /// <summary>Says what the only bought item is, if its picture doesn't.</summary>
    [SceneData] internal Label? prizeWords;

    public readonly SceneEvent OnConfirmed = new(), OnCloseButton = new();

    /// <summary>Asks whether to pay a price. Completes when the pictures are loaded.</summary>
    public async Task Render(
        long itemPrice, bool isInTutorial, string headerText, List<Dictionary<string, object?>>? prizesDynamicImages)
    {
        closeFinishNowButton.SceneObject.SetActive(!isInTutorial);
        await this.ShowPictures(prizesDynamicImages);

        Render(
            headerText.Length == 0 ? DEFUALT_HEADER_TEXT : headerText, Conversion.FormatNumber(itemPrice), enablePrizeIcon: true);
    }

    /// <summary>Shows a picture of the question's subject, until the popup closes.</summary>
    /// <param name="source">The name of one of the game's own pictures, or a web address.</param>
    public async Task ShowPicture(string source)
    {
        if (await Pictures.Of(Host).LoadSprite(source) is { } picture)
            await this.ShowPictures([new() { ["id"] = "question", ["imageSprite"] = picture }]);
    }

    /// <summary>Shows all bought items in place of the picture, until the popup closes.</summary>
    public async Task ShowPrizes(IReadOnlyDictionary<string, object?> bought)
    {
        Explain(PrizeWords.FindForOnly(bought));
        await prizes.Render(bought);
        TogglePicture(!prizes.IsShowingPrizes);
    }

    /// <summary>Sets the currency's icon. The default is gems.</summary>
    /// <param name="images">The pictures of the currency's event, if it has some.</param>
    public void ShowCurrency(string code, IReadOnlyList<Dictionary<string, object?>>? images = null) => prizeIcon.ShowCurrency(code, images);

    public void Render(string headerText, string priceText, bool enablePrizeIcon)
    {
        header.Text = headerText;
        price.Text = priceText;
        prizeIcon.SceneObject.SetActive(enablePrizeIcon);
    }

    public override void Enabled()
    {
        base.Enabled();
        KeepOffPointer();
        finalFinishButton.OnClick.Add(Confirm);
        closeFinishNowButton.OnClick.Add(Cancel);
    }

    public override void Disabled()
    {
        base.Disabled();
        finalFinishButton.OnClick.Remove(Confirm);
        closeFinishNowButton.OnClick.Remove(Cancel);

        // Resets the pictures, as the next question may have none of its own.
        TogglePicture(isShown: true);
        Explain("");
        this.ShowPictures([]).Forget("Restoring a confirmation's pictures");
    }

    /// <summary>
    /// Opens a little lower if the price would lie under the pointer. Whoever taps on in one place, such as where bought cards were turned
    /// over, hasn't read the question.
    /// </summary>
    private void KeepOffPointer()
    {
        var button = (Rect)finalFinishButton.Transform;
        var panel = (Rect)button.Parent!;
        var window = (Rect)panel.Parent!;
        panel.AnchoredPosition = Vector2.Zero;
        Vector3 way = window.ToLocal(window.FromWindow(Host.Input.Pointer.Position)) - panel.LocalPosition - button.LocalPosition;
        if (MathF.Abs(way.X) < button.Size.X / 2f + MARGIN && MathF.Abs(way.Y) < button.Size.Y / 2f + MARGIN)
            panel.AnchoredPosition = new Vector2(0f, -button.Size.Y - 2f * MARGIN);
    }

    private void TogglePicture(bool isShown)
    {
        picture.SceneObject.SetActive(isShown);
        prizes.SceneObject.SetActive(!isShown);
    }

    private void Explain(string words)
    {
        prizeWords?.Text = words;
        prizeWords?.SceneObject.SetActive(words.Length > 0);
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
