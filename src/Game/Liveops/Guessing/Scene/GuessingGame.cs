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

    /// <summary>Before anybody takes their place.</summary>
    internal virtual void Dress(TheatreLook look) => theatre.Dress(look);

    /// <summary>Behind the clouds: everybody takes their place.</summary>
    public virtual Task Open() => theatre.Open();

    /// <summary>Shows what there is to choose from, and ends when the player can guess.</summary>
    /// <param name="round">From 1.</param>
    public abstract Task Prepare(IReadOnlyList<ShownChoice> choices, int round);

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
    public abstract Task<Component> ShowWin(int choice, IReadOnlyDictionary<string, object?> prize);

    /// <summary>It was wrong, but something may have lain there all the same. Answers from where that can fly.</summary>
    public abstract Task<Component> ShowLoss(int choice, IReadOnlyDictionary<string, object?> prize);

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
