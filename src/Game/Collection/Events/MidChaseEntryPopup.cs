namespace Kestrane.Ombrix;

public sealed class MidChaseEntryPopup : PopUp
{
    [SceneData] internal Button playButton = null!;

    private Action<bool>? popupClosedCallback;

    public override void Created()
    {
        base.Created();
        playButton.OnClick.Add(OnPlayButtonClicked);
    }

    /// <summary>Completes when the pictures are loaded.</summary>
    /// <param name="popupClosedCallback">With true when the player wants to open the album.</param>
    public async Task Render(Action<bool> popupClosedCallback, IReadOnlyList<Dictionary<string, object?>>? dynamicImages)
    {
        await this.ShowPictures(dynamicImages);
        this.popupClosedCallback = popupClosedCallback;
    }

    public override void OnClosButtonClick()
    {
        base.OnClosButtonClick();
        Tell(isPlayButtonClicked: false);
    }

    private void OnPlayButtonClicked()
    {
        Close();
        Tell(isPlayButtonClicked: true);
    }

    /// <summary>Calls back only once each time the popup opens, even if two buttons are pressed together.</summary>
    private void Tell(bool isPlayButtonClicked)
    {
        Action<bool>? callback = popupClosedCallback;
        popupClosedCallback = null;
        callback?.Invoke(isPlayButtonClicked);
    }
}
