namespace Kestrane.Ombrix;

/// <summary>Shows the player's rank in a running contest, and the current prize for each rank.</summary>
public abstract class TournamentPopup : PopUp
{
    [SceneData] internal Label title = null!;
    [SceneData] internal Timer popupTimer = null!;
    [SceneData] internal Button infoButton = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>Raised when the player asks how to get more points.</summary>
    public readonly SceneEvent OnInfoButtonClicked = new();

    /// <summary>True when the popup has a scene of its own behind it.</summary>
    public virtual bool HidesBoard => false;

    /// <summary>Null until the popup is rendered for the first time.</summary>
    protected TournamentBoard Board { get; private set; } = null!;

    /// <summary>The rank that the player saw last; 0 on the first visit.</summary>
    protected int RankBefore { get; private set; }

    public override void Created()
    {
        base.Created();
        infoButton.OnClick.Add(OnInfoButtonClicked.Raise);
    }

    /// <param name="timer">The popup closes when this ends.</param>
    public async Task Render(string name, TournamentBoard board, int rankBefore, Timer timer)
    {
        (title.Text, Board, RankBefore) = (name, board, rankBefore);
        popupTimer.StartTimer(timer);
        popupTimer.OnTimerFinish.Remove(Close);
        popupTimer.OnTimerFinish.Add(Close);
        await Task.WhenAll(this.ShowPictures(board.Images), RenderBoard());
        if (SceneObject.IsActiveInScene)
            Move();
    }

    public override void Enabled()
    {
        base.Enabled();
        if (Board != null)
            Move();
    }

    protected abstract Task RenderBoard();

    /// <summary>Plays the opening animation, when everything is drawn.</summary>
    protected abstract void Move();
}
