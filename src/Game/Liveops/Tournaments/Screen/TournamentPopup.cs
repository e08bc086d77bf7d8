namespace Kestrane.Ombrix;

/// <summary>Shows where the player stands in a contest that goes on, and what each place brings now.</summary>
public abstract class TournamentPopup : PopUp
{
    [SceneData] internal Label title = null!;
    [SceneData] internal Timer popupTimer = null!;
    [SceneData] internal Button infoButton = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>The player asks how to get more points.</summary>
    public readonly SceneEvent OnInfoButtonClicked = new();

    /// <summary>A world of its own lies behind it.</summary>
    public virtual bool HidesBoard => false;

    /// <summary>Nothing before it is rendered for the first time.</summary>
    protected TournamentBoard Board { get; private set; } = null!;

    /// <summary>The rank that the player has seen last; 0 when she comes for the first time.</summary>
    protected int RankBefore { get; private set; }

    public override void Created()
    {
        base.Created();
        infoButton.OnClick.Add(OnInfoButtonClicked.Raise);
    }

    /// <summary>Ends when all is drawn.</summary>
    /// <param name="timer">When it ends, the popup closes.</param>
    public async Task Render(string name, TournamentBoard board, int rankBefore, Timer timer)
    {
        (title.Text, Board, RankBefore) = (name, board, rankBefore);
        popupTimer.StartTimer((int)timer.GetTimer());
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

    /// <summary>What the player sees happen when all is there.</summary>
    protected abstract void Move();
}
