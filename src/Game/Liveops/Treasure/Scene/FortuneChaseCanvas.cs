using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Over the board: what lies on the next levels, what was found already, and what is left to dig with.</summary>
public sealed class FortuneChaseCanvas : EventCanvas
{
    /// <summary>So many levels are seen at once, and the end of the way behind them.</summary>
    private const int IN_VIEW = 4;

    [SceneData] internal TreasureBoard board = null!;
    [SceneData] internal Button backButton = null!, infoButton = null!, nextLevelButton = null!;
    [SceneData] internal Label levelText = null!;
    [SceneData] internal Rect chainPlace = null!;

    /// <summary>What is left to dig with.</summary>
    [SceneData] internal Counter CurrencyCounter = null!;

    /// <summary>What is the player's already, whatever comes.</summary>
    [SceneData] internal Winnings winnings = null!;

    /// <summary>The number of the place, from 0.</summary>
    public readonly SceneEvent<int> OnDig = new();
    public readonly SceneEvent OnInfo = new();

    private IReadOnlyList<IReadOnlyDictionary<string, object?>> finds = [];
    private IReadOnlyDictionary<string, object?> grandPrize = new Dictionary<string, object?>();
    private PrizeSteps? chain;
    private int level;

    public override void Created()
    {
        base.Created();
        backButton.OnClick.Add(OnNavigation);
        infoButton.OnClick.Add(OnInfo.Raise);
        board.OnPick.Add(OnDig.Raise);
    }

    /// <param name="levels">What lies on each of them.</param>
    /// <param name="grand">Lies at the end of them all.</param>
    /// <param name="reached">The present one.</param>
    public void Render(
        IReadOnlyList<IReadOnlyDictionary<string, object?>> levels, IReadOnlyDictionary<string, object?> grand, int reached, long tools)
    {
        (finds, grandPrize, level) = (levels, grand, reached);
        CurrencyCounter.SetValue(tools, 0);
        RenderChain();
        Lock(true);
    }

    /// <param name="isPlaceLocked">There is nothing to dig, but the player may leave.</param>
    public void Lock(bool isLocked, bool isPlaceLocked = false)
    {
        controls.IsInteractable = !isLocked;
        board.SetInteractable(!isLocked && !isPlaceLocked);
    }

    /// <summary>Ends when what was found lies with the other finds.</summary>
    /// <param name="price">Of what the player digs with.</param>
    public async Task Find(int place, IReadOnlyDictionary<string, object?> prize, long price)
    {
        CurrencyCounter.DecreaseValue(price, 1);
        await board.Dig(board.places[place]);
        Component find = await board.Reveal(board.places[place], prize);
        board.Collect();
        await winnings.Take(find, prize);
    }

    public async Task FindNothing(int place, long price)
    {
        CurrencyCounter.DecreaseValue(price, 1);
        await board.Dig(board.places[place]);
        await board.RevealNothing(board.places[place]);
    }

    /// <summary>The player looks around as long as she likes.</summary>
    public async Task WaitForNextLevel()
    {
        var pressed = new TaskCompletionSource();
        void Press() => pressed.TrySetResult();
        nextLevelButton.OnClick.Add(Press);
        nextLevelButton.PopIn();
        Lock(false, isPlaceLocked: true);
        await pressed.Task.WaitAsync(UntilDestroyed);
        nextLevelButton.OnClick.Remove(Press);
        nextLevelButton.PopOut();
        Lock(true);
    }

    internal async Task GoDown(TreasureField next)
    {
        level = next.Level;
        await Task.WhenAll(chain!.GoOn(), board.GoDown(next));
        if (level % IN_VIEW == 0)
            RenderChain();
        ShowLevel();
    }

    public async Task Celebrate()
    {
        this.Shout("Everything found!");
        await levelText.BigJoy();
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
