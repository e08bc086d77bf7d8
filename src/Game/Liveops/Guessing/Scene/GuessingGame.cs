namespace Kestrane.Ombrix;

/// <summary>
/// What there is to guess on the stage. It knows before the player what comes of it, and only plays it: she believes to have followed, or to
/// have called it.
/// </summary>
public abstract class GuessingGame : Component
{
    [SceneData] internal Theatre theatre = null!;

    /// <summary>Where the word of a moment is said.</summary>
    [SceneData] internal Component screen = null!;

    private TaskCompletionSource<int>? picking;

    /// <summary>One of them is pressed. They take presses only then.</summary>
    internal List<Button> Choices { get; } = [];

    /// <summary>Behind the clouds: everybody takes their place.</summary>
    public virtual Task Open() => theatre.Open();

    /// <summary>Shows what there is to be won, and ends when the player can guess.</summary>
    /// <param name="isHarder">There is more to choose from than before.</param>
    public abstract Task Prepare(GuessedPrize prize, bool isHarder);

    /// <summary>Ends with the guess.</summary>
    public async Task<int> Pick()
    {
        picking = new TaskCompletionSource<int>();
        screen.Shout(Question, Weight.Good);
        SetInteractable(true);
        try
        {
            return await picking.Task.WaitAsync(UntilDestroyed);
        }
        finally
        {
            picking = null;
            SetInteractable(false);
        }
    }

    /// <summary>What the raccoon asks.</summary>
    protected abstract string Question { get; }

    /// <summary>It was right. Answers from where the prize can fly.</summary>
    public abstract Task<Component> ShowWin(int choice, GuessedPrize prize);

    public abstract Task ShowLoss(int choice);

    /// <summary>The player guesses once more: true where that needs another guess.</summary>
    public abstract bool AsksAgain { get; }

    internal void AddChoice(Button button)
    {
        int index = Choices.Count;
        button.OnClick.Add(() => picking?.TrySetResult(index));
        button.IsInteractable = false;
        Choices.Add(button);
    }

    protected virtual void SetInteractable(bool isInteractable) => Choices.ForEach(choice => choice.IsInteractable = isInteractable);
}
