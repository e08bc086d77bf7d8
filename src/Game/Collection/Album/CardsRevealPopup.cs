namespace Kestrane.Ombrix;

/// <summary>
/// Shows cards that the player has just got, and waits for a press. Duplicates then become stars before the popup closes.
/// </summary>
public abstract class CardsRevealPopup : PopUp
{
    [SceneData] internal Rect stage = null!;

    /// <summary>Covers the whole screen once the cards are revealed.</summary>
    [SceneData] internal Button nextButton = null!;
    [SceneData] internal Counter playerBlueStarsCounter = null!;

    /// <summary>Seconds before the popup closes, after the stars have arrived.</summary>
    [SceneData] internal float closeDelay = 1.2f;

    /// <summary>Seconds for which duplicates show how many stars they are worth.</summary>
    [SceneData] internal float showA2bDelay = 0.9f;

    public readonly SceneEvent ContinueToDuplicates = new();

    private TaskCompletionSource? pressed;
    private int showings;

    protected long playerBlueStarsBalance { get; set; }

    /// <summary>The shown cards of which the player has got another copy.</summary>
    protected abstract IReadOnlyList<CardItem> Duplicates { get; }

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

    /// <summary>The back key doesn't close the popup, so that the player sees the new cards.</summary>
    public override void OnNavigation()
    {
    }

    /// <summary>Completes when all cards are revealed.</summary>
    protected abstract Task Reveal();

    /// <summary>Completes when the last star has arrived.</summary>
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
            if (showing != showings || Duplicates is not { Count: > 0 } duplicates)
                return;

            nextButton.Hide();
            playerBlueStarsCounter.SetValue(playerBlueStarsBalance, 0);
            playerBlueStarsCounter.PopIn();
            ContinueToDuplicates.Raise();
            foreach (CardItem duplicate in duplicates)
                duplicate.ShowDuplicate();
            await Clock.GameDelay(showA2bDelay, UntilDestroyed);
            await TurnDuplicatesIntoStars();
            await Task.WhenAny(WaitForPress(), Clock.GameDelay(closeDelay, UntilDestroyed));
        }
        finally
        {
            // Close the popup even after a failure, or the player would be stuck.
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
