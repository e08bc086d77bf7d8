namespace Kestrane.Ombrix;

/// <summary>A game with a start button, which works once each time the popup opens.</summary>
public abstract class PlayablePromotionGamePopup : PromotionGamePopup
{
    [SceneData] internal Label title = null!;
    [SceneData] internal Button playButton = null!;

    public readonly SceneEvent OnClickPlay = new(), OnStop = new();

    public override void Created()
    {
        base.Created();
        playButton.OnClick.Add(() =>
        {
            playButton.Hide();
            actionButton?.Hide();
            OnClickPlay.Raise();
        });
    }

    public override async Task Render(
        IReadOnlyList<Dictionary<string, object?>> prizeData, List<Dictionary<string, object?>>? dynamicImages)
    {
        await base.Render(prizeData, dynamicImages);
        playButton.Show();
        actionButton?.Show();
    }

    /// <summary>Ends the game at the prize that the server has drawn; -1 when it isn't among the visible ones.</summary>
    public abstract void StopAnimation(int index);
}
