using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The controls over the board: the prizes of the next levels, the prizes so far, and the tools that are left.</summary>
public sealed class FortuneChaseCanvas : EventCanvas
{
    /// <summary>The number of levels that are visible at once, besides the grand prize at the end.</summary>
    private const int IN_VIEW = 4;

    [SceneData] internal TreasureBoard board = null!;
    [SceneData] internal Button backButton = null!, infoButton = null!, nextLevelButton = null!;
    [SceneData] internal Label levelText = null!;
    [SceneData] internal Rect chainPlace = null!;

    [SceneData] internal Counter CurrencyCounter = null!;

    /// <summary>The prizes that the player keeps in any case.</summary>
    [SceneData] internal Winnings winnings = null!;

    /// <summary>Raised with the index of the place.</summary>
    public readonly SceneEvent<int> OnDig = new();
    public readonly SceneEvent OnInfo = new();

    private IReadOnlyList<IReadOnlyDictionary<string, object?>> finds = [];
    private IReadOnlyDictionary<string, object?> grandPrize = new Dictionary<string, object?>();
    private PrizeSteps? chain;
    private int level;
    private bool isLevelDone;

    /// <summary>Places that were pressed while the player still dug at another one. They come next, unless that one held the treasure.</summary>
    private readonly Queue<int> early = new();

    public override void Created()
    {
        base.Created();
        backButton.OnClick.Add(OnNavigation);
        infoButton.OnClick.Add(OnInfo.Raise);
        board.OnPick.Add(Pick);
        board.OnEarlyPick.Add(early.Enqueue);
    }

    public override void Update(float deltaTime)
    {
        if (WantsToLeave)
            early.Clear();
        if (controls.IsInteractable && early.TryDequeue(out int place))
            board.places[place].button.Click();
    }

    /// <param name="levels">The prizes of each level.</param>
    /// <param name="grand">The prize after the last level.</param>
    /// <param name="reached">The current level.</param>
    public void Render(
        IReadOnlyList<IReadOnlyDictionary<string, object?>> levels, IReadOnlyDictionary<string, object?> grand, int reached, long tools)
    {
        (finds, grandPrize, level) = (levels, grand, reached);
        CurrencyCounter.SetValue(tools, 0);
        RenderChain();
        Lock(true);
    }

    public void Lock(bool isLocked)
    {
        controls.IsInteractable = !isLocked;
        board.SetInteractable(!isLocked);
    }

    /// <summary>Digs at a place, and adds its prize to the others. Ends when the prize has arrived there.</summary>
    /// <param name="price">The number of tools that were used.</param>
    public async Task Find(int place, IReadOnlyDictionary<string, object?> prize, long price)
    {
        CurrencyCounter.DecreaseValue(price, 1);
        await board.Dig(board.places[place]);
        Component find = await board.Reveal(board.places[place], prize);
        board.Collect();
        await winnings.Take(find, prize);
        board.CalmDown();
    }

    /// <param name="canGoOn">Ends as soon as the place is open, and not only when the snail has gone.</param>
    public async Task FindNothing(int place, long price, bool canGoOn = false)
    {
        CurrencyCounter.DecreaseValue(price, 1);
        await board.Dig(board.places[place]);
        Task revealing = board.RevealNothing(board.places[place]);
        if (canGoOn)
            revealing.Forget("Showing an empty place");
        else
            await revealing;
    }

    /// <summary>Lets the player look around, and ends when they press the button for the next level.</summary>
    public async Task WaitForNextLevel()
    {
        var pressed = new TaskCompletionSource();
        void Press() => pressed.TrySetResult();
        nextLevelButton.OnClick.Add(Press);
        nextLevelButton.PopIn();
        isLevelDone = true;
        early.Clear();
        Lock(false);
        await pressed.Task.WaitAsync(UntilDestroyed);
        nextLevelButton.OnClick.Remove(Press);
        nextLevelButton.PopOut();
        isLevelDone = false;
        Lock(true);
    }

    internal async Task GoDown(TreasureField next)
    {
        level = next.Level;
        await Task.WhenAll(chain!.GoOn(), board.GoDown(next));
        if (level % IN_VIEW == 0)
            RenderChain();
        ShowLevel();
        early.Clear();
    }

    public async Task Celebrate()
    {
        this.Shout("Everything found!");
        await levelText.BigJoy();
    }

    /// <summary>Digs at the pressed place. When the treasure is found already, the button for the next level beats instead.</summary>
    private void Pick(int place)
    {
        if (isLevelDone)
            nextLevelButton.Beat();
        else
            OnDig.Raise(place);
    }

    private void RenderChain()
    {
        chain?.SceneObject.Destroy();
        int first = level / IN_VIEW * IN_VIEW;
        chain = chainPlace.Add(new LevelChainLayout([.. finds.Skip(first).Take(IN_VIEW)], grandPrize));
        chain.At(Spot.Top);
        chain.Render(level - first);
        ShowLevel();
    }

    private void ShowLevel() => levelText.Text = string.Create(CultureInfo.InvariantCulture, $"Level {level + 1} of {finds.Count}");
}
