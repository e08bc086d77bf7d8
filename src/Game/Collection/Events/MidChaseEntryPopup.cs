namespace Kestrane.Ombrix;

/// <summary>Leads into the chase.</summary>
public sealed class MidChaseEntryPopup : PopUp
{
    [SceneData] internal Button playButton = null!;

    private Action<bool>? popupClosedCallback;

    public override void Created()
    {
        base.Created();
        playButton.OnClick.Add(OnPlayButtonClicked);
    }

    /// <summary>Ends when its pictures are there.</summary>
    /// <param name="popupClosedCallback">True: the player wants to see it at once.</param>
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

    /// <summary>Once for each showing, however many fingers there are.</summary>
    private void Tell(bool isPlayButtonClicked)
    {
        Action<bool>? callback = popupClosedCallback;
        popupClosedCallback = null;
        callback?.Invoke(isPlayButtonClicked);
    }
}
