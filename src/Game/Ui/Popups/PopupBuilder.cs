namespace Kestrane.Ombrix;

/// <summary>Fills a popup step by step: <c>await popup.Builder().WithTitleText("...").WithTimer(timer).Render()</c>.</summary>
public sealed class PopupBuilder(PopUp popUp)
{
    private Timer? timer;
    private List<Dictionary<string, object?>>? dynamicImages;
    private string? titleText, buttonText;
    private Action? actionButtonCallback;

    public PopupBuilder WithTimer(Timer timer)
    {
        this.timer = timer;
        return this;
    }

    public PopupBuilder WithDynamicImages(List<Dictionary<string, object?>> dynamicImages)
    {
        this.dynamicImages = dynamicImages;
        return this;
    }

    public PopupBuilder WithTitleText(string titleText)
    {
        this.titleText = titleText;
        return this;
    }

    public PopupBuilder WithButtonText(string buttonText)
    {
        this.buttonText = buttonText;
        return this;
    }

    public PopupBuilder WithButtonAction(Action actionButtonCallback)
    {
        this.actionButtonCallback = actionButtonCallback;
        return this;
    }

    /// <summary>Completes when the pictures are loaded.</summary>
    public async Task Render()
    {
        await popUp.Render(dynamicImages, titleText, buttonText, timer);
        if (actionButtonCallback != null)
            popUp.SubscribeToButtonAction(actionButtonCallback);
    }
}
