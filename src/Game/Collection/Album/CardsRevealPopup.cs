namespace Kestrane.Ombrix;

/// <summary>
/// Shows cards that the player has just got. Those that were there already become stars before it closes. A press is never made to wait.
/// </summary>
public abstract class CardsRevealPopup : PopUp
{
    [SceneData] internal Rect stage = null!;

    /// <summary>The whole screen, once the cards lie open.</summary>
    [SceneData] internal Button nextButton = null!;
    [SceneData] internal Counter playerBlueStarsCounter = null!;

    /// <summary>Seconds that it stays when the stars have landed.</summary>
    [SceneData] internal float closeDelay = 1.2f;

    public readonly SceneEvent ContinueToDuplicates = new();

    private TaskCompletionSource? pressed;
    private int showings;

    protected long playerBlueStarsBalance { get; set; }
    protected abstract bool HasDuplicates { get; }

    public override void Created()
    {
        base.Created();
        nextButton.OnClick.Add(() => pressed?.TrySetResult());
    }

    public override void Enabled()
    {
        base.Enabled();
        Play(++showings).Forget("Showing new cards");
    }

    public override void Disabled()
    {
        base.Disabled();
        showings++;
        pressed?.TrySetResult();
        Clear();
    }

    /// <summary>New cards want to be seen.</summary>
    public override void OnNavigation()
    {
    }

    /// <summary>Ends when all cards can be seen.</summary>
    protected abstract Task Reveal();

    /// <summary>Ends when the last star has landed.</summary>
    protected abstract Task TurnDuplicatesIntoStars();
    protected abstract void Clear();

    private async Task Play(int showing)
    {
        nextButton.Hide();
        playerBlueStarsCounter.Hide();
        try
        {
            await Reveal();
            await WaitForPress();
            if (showing != showings || !HasDuplicates)
                return;

            nextButton.Hide();
            playerBlueStarsCounter.SetValue(playerBlueStarsBalance, 0);
            playerBlueStarsCounter.PopIn();
            ContinueToDuplicates.Raise();
            await TurnDuplicatesIntoStars();
            await Task.WhenAny(WaitForPress(), Clock.GameDelay(closeDelay, UntilDestroyed));
        }
        finally
        {
            // Whatever has failed: the player must get out.
            if (showing == showings && this.Exists())
                OnClosButtonClick();
        }
    }

    private Task WaitForPress()
    {
        nextButton.Show();
        pressed = new TaskCompletionSource();
        return pressed.Task;
    }
}
