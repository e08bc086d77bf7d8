namespace Kestrane.Ombrix;

/// <summary>The controls over the toy: its progress, the way to the grand prize, and the tools that are left.</summary>
public sealed class PinataCanvas : EventCanvas
{
    private const float HAND_AFTER = 5f, OPENING_SECONDS = 0.9f, SECONDS_TO_LOOK = 0.8f, PRIZE_SECONDS = 1f;

    [SceneData] internal HitStage stage = null!;
    [SceneData] internal PinataHit hit = null!;
    [SceneData] internal SweetRain rain = null!;
    [SceneData] internal PrizeBar bar = null!;
    [SceneData] internal PinataMap map = null!;

    /// <summary>The bar's filling and its usual colour. That of the last toy is golden, and wears a crown.</summary>
    [SceneData] internal Image filling = null!, crown = null!;
    [SceneData] internal Picture? usual;

    [SceneData] internal Counter batAmount = null!;
    [SceneData] internal Timer time = null!;
    [SceneData] internal Button back = null!, info = null!;

    /// <summary>Shows the prize of an opened toy.</summary>
    [SceneData] internal Rect won = null!;
    [SceneData] internal PrizePanel prize = null!;

    /// <summary>Shows how to tap when the player has been idle for a while.</summary>
    [SceneData] internal Component hand = null!;

    /// <summary>Skips the rest of the prize's animation.</summary>
    [SceneData] internal Component fastForward = null!;

    public readonly SceneEvent OnInfo = new();

    private string handKey = "";
    private float idleSeconds;
    private int score, goal;

    public SceneEvent<Vector2> OnHit => hit.OnHit;
    public SceneEvent OnHitLock => hit.OnHitLock;

    /// <summary>True from the last hit until the next toy is in place.</summary>
    public bool IsOpening { get; private set; }

    public override void Created()
    {
        base.Created();
        back.OnClick.Add(OnNavigation);
        info.OnClick.Add(OnInfo.Raise);
    }

    /// <param name="prizes">The prizes of all toys, in their order.</param>
    public async Task Render(
        HitState state, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes, long tools, int seconds, string currencyId)
    {
        handKey = $"PINATA_HAND_{currencyId}_tap-and-hold";
        batAmount.SetValue(tools, 0);
        time.StartTimer(seconds);
        map.Render(state.Current, prizes);
        await Prepare(state);
    }

    /// <param name="prizes">Null when the prize is a secret.</param>
    public Task RenderGrandPrize(IReadOnlyDictionary<string, object?>? prizes) => map.RenderGrandPrize(prizes);

    /// <summary>Lowers the toy onto the stage. It is still locked.</summary>
    public async Task Hang(HitState state)
    {
        IsOpening = true;
        won.PopOut();
        rain.Clear();
        map.GoTo(state.Current);
        await Prepare(state);
        await stage.LetDown();
        IsOpening = false;
        idleSeconds = Host.Preferences.GetInt(handKey) == 0 ? HAND_AFTER : 0f;
    }

    public void Lock(bool isLocked)
    {
        hit.IsLocked = isLocked;
        if (isLocked)
            hand.Hide();
    }

    /// <param name="hits">The number of hits, each of which has cost one tool.</param>
    public void Hit(Vector2 aim, int hits)
    {
        if (hand.SceneObject.IsActive)
        {
            hand.Hide();
            Host.Preferences.SetInt(handKey, 1);
        }

        idleSeconds = 0f;
        batAmount.DecreaseValue(hits, 1);
        bar.IncreaseValue(hits, 1, closeCompletedMilestones: false).Forget("Counting hits");
        score += hits;
        stage.Hit(aim, (float)score / goal);
    }

    /// <summary>Ends when the player has seen the prize.</summary>
    public async Task Open(IReadOnlyDictionary<string, object?> prizes, bool isLast)
    {
        IsOpening = true;
        await stage.Open();
        rain.Pour(rain.Rect.FromWindow(stage.Source.WindowPoint));
        await Clock.GameDelay(OPENING_SECONDS, UntilDestroyed);
        won.PopIn();
        await prize.Render(prizes);
        map.Complete();
        Task joy = isLast ? won.BigJoy() : Task.CompletedTask;
        await Clock.GameDelay(SECONDS_TO_LOOK, UntilDestroyed);

        // The button appears only now, because a player who is still tapping would skip the prize without having seen it.
        fastForward.Show();
        try
        {
            await joy;
            await Clock.GameDelay(PRIZE_SECONDS, UntilDestroyed);
        }
        finally
        {
            if (fastForward.Exists())
                fastForward.Hide();
        }
    }

    public override void Update(float deltaTime)
    {
        if (hit.IsLocked || hand.SceneObject.IsActive)
            return;

        idleSeconds += deltaTime;
        if (idleSeconds >= HAND_AFTER)
            hand.Show();
    }

    private Task Prepare(HitState state)
    {
        (score, goal) = (state.Score, state.Goal);
        stage.Prepare(state);
        filling.Picture = state.IsLast ? Host.Assets.GetPicture("barGold") : usual;
        crown.SceneObject.SetActive(state.IsLast);
        return bar.Render(goal, score, state.Prize);
    }
}
