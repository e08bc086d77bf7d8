namespace Kestrane.Ombrix;

/// <summary>
/// The game on the stage. The result of a guess is known before the animation starts, which makes it look as if the player had found or
/// called it.
/// </summary>
public abstract class GuessingGame : Component
{
    [SceneData] internal Theatre theatre = null!;

    /// <summary>The component over which short messages are shown.</summary>
    [SceneData] internal Component screen = null!;

    private TaskCompletionSource<int>? picking;

    /// <summary>The buttons to choose with. They are unlocked only while the player can guess.</summary>
    internal List<Button> Choices { get; } = [];

    /// <summary>Colours the stage. Call this before the animals appear.</summary>
    internal virtual void Dress(TheatreLook look) => theatre.Dress(look);

    /// <summary>Puts the animals on the stage, while the clouds still hide it.</summary>
    public virtual Task Open() => theatre.Open();

    /// <summary>Shows the choices, and ends when the player can guess.</summary>
    /// <param name="round">Counted from 1.</param>
    public abstract Task Prepare(IReadOnlyList<ShownChoice> choices, int round);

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

    protected abstract string Question { get; }

    /// <summary>Shows that the guess was right. Returns the component from which the prize can fly.</summary>
    public abstract Task<Component> ShowWin(int choice, IReadOnlyDictionary<string, object?> prize);

    /// <summary>Shows that the guess was wrong. It may bring a prize all the same, which can fly from the returned component.</summary>
    public abstract Task<Component> ShowLoss(int choice, IReadOnlyDictionary<string, object?> prize);

    /// <summary>Whether the player has to choose again after paying for another guess.</summary>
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
