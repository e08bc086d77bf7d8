namespace Kestrane.Ombrix;

/// <summary>
/// The panel that opens from the duel's badge. It shows the progress, the result and the next choices; the caller decides what happens.
/// </summary>
public sealed class DuelBadgePanel : Component, IShowsPictures, INavigateable
{
    private const float FLAG_SECONDS = 0.3f, TIP_SECONDS = 0.6f, SEARCH_SECONDS = 2f;
    private const float PLANK_SECONDS = 0.16f, STEP_SECONDS = 0.12f, SHRINK_SECONDS = 0.4f, FADE_SECONDS = 0.15f;

    /// <summary>The margins of the text on the ribbon, with and without a picture before it.</summary>
    private static readonly Insets taskMargins = new(138f, 8f, 80f, 42f), wordMargins = new(80f, 8f, 80f, 42f);

    [SceneData] internal Timer eventTimerView = null!;
    [SceneData] internal Label task = null!, clock = null!, lesson = null!, shortage = null!;
    [SceneData] internal Button startButton = null!;
    [SceneData] internal Image taskPicture = null!, flag = null!;
    [SceneData] internal Button infoButton = null!, closeButton = null!, continueButton = null!;
    [SceneData] internal Button restAcceptButton = null!, restDeclineButton = null!, restoreDeclineButton = null!;
    [SceneData] internal PriceButton restoreAcceptButton = null!;
    [SceneData] internal Rect clockPlace = null!;

    /// <summary>The contents of the panel's foot, of which one is shown at a time.</summary>
    [SceneData] internal Rect streak = null!, start = null!, rest = null!, restore = null!, words = null!;
    [SceneData] internal DuelSide playerView = null!, opponentView = null!;
    [SceneData] internal MilestonesPanelView milestonesPanelView = null!;
    [SceneData] internal EntryPopupGrandPrizePanel grandPrizePanel = null!;
    [SceneData] internal SoundSource found = null!, won = null!, lost = null!, hurry = null!;

    private readonly List<CanvasGroup> covered = [];
    private Timer? duelTimer;
    private Vector2? flagPlace;
    private TaskCompletionSource<bool>? reading;

    public readonly SceneEvent OnShowInfoClicked = new(), OnCloseClicked = new(), OnAppear = new(), OnDisappear = new();

    public bool IsShowing => SceneObject.IsActive;

    /// <summary>False while a ceremony plays.</summary>
    public bool CanBeClosed
    {
        set
        {
            closeButton.SceneObject.SetActive(value);
            infoButton.SceneObject.SetActive(value);
        }
    }

    public override void Created()
    {
        base.Created();
        infoButton.OnClick.Add(OnShowInfoClicked.Raise);
        closeButton.OnClick.Add(OnCloseClicked.Raise);
    }

    public override void Enabled()
    {
        base.Enabled();
        OnAppear.Raise();
    }

    public void OnNavigation() => closeButton.Click();

    /// <summary>Opens the panel over the badges.</summary>
    public async Task Show()
    {
        if (IsShowing)
            return;

        Transform.SiblingIndex = int.MaxValue;
        this.PopIn();
        HideBadgesBehind();
        await Clock.GameDelay(Gestures.POP_SECONDS, UntilDestroyed);
    }

    public async Task Hide()
    {
        if (!IsShowing)
            return;

        reading?.TrySetResult(false);
        ShowBadgesBehind();
        this.PopOut();
        await Clock.GameDelay(Gestures.POP_SECONDS, UntilDestroyed);
    }

    /// <summary>Shrinks the panel into the component that goes on showing the duel.</summary>
    public async Task ShrinkInto(Component place)
    {
        ShowBadgesBehind();
        Vector2 home = Rect.AnchoredPosition;
        Vector3 start = Transform.Position, end = place.Transform.Position;
        await this.Animate(SHRINK_SECONDS, t =>
        {
            Transform.Position = Vector3.Lerp(start, end, t);
            this.SetScale(1f - 0.9f * t);
        }, Curve.InQuad);
        SceneObject.SetActive(false);
        Rect.AnchoredPosition = home;
        this.SetScale(1f);
        place.Beat();
    }

    public void ShowRival(string name, string? avatar)
    {
        opponentView.ShowName(name);
        opponentView.ShowFace(avatar);
    }

    /// <summary>Shows both builders at the start of a duel.</summary>
    public void GetReady(DuelProgressData? progress)
    {
        playerView.Return();
        opponentView.Return();
        flag.Hide();
        clockPlace.Show();
        clock.Text = "VS";
        ShowFoot(streak);
        if (progress != null)
            RenderProgress(progress, isQuiet: true);
    }

    /// <summary>Shows a text in place of the task.</summary>
    public void Say(string text)
    {
        task.Text = text;
        task.Fill(wordMargins);
        taskPicture.Hide();
    }

    /// <param name="isQuiet">True to show the state without animations, because no progress was made just now.</param>
    public void RenderProgress(DuelProgressData progress, bool isQuiet)
    {
        ShowTask(progress.MissionDescription);
        playerView.Render(progress.PlayerProgress, progress.TargetProgress, isQuiet);
        opponentView.Render(progress.BotProgress, progress.TargetProgress, isQuiet);
    }

    /// <summary>Shows a series of faces, and stops at the rival's.</summary>
    public async Task PlayMatchmaking(IReadOnlyList<string> faces, string name, string? avatar)
    {
        (string shown, clock.Text) = (task.Text, "VS");
        Say("Who builds against you?");
        opponentView.ShowName("...");
        for (float wait = 0.07f, passed = 0f; passed < SEARCH_SECONDS && faces.Count > 0; passed += wait, wait *= 1.16f)
        {
            opponentView.ShowFace(faces[(int)(passed * 31f) % faces.Count]);
            opponentView.builder.Beat();
            await Clock.GameDelay(wait, UntilDestroyed);
        }

        ShowRival(name, avatar);
        opponentView.builder.Beat();
        found.Play();
        await Clock.GameDelay(0.7f, UntilDestroyed);
        ShowTask(shown);
    }

    public void StartDuelTimer(Timer timer)
    {
        StopDuelTimer();
        duelTimer = timer;
        timer.OnTick += ShowTime;
        ShowTime(timer.GetTimerFormatted());
        clockPlace.Beat();
    }

    public void StopDuelTimer()
    {
        if (duelTimer != null)
            duelTimer.OnTick -= ShowTime;
        duelTimer = null;
    }

    /// <summary>
    /// Explains duels in fast motion: two bridges grow, and wins lead to the grand prize. The wins are only shown, so no builder falls and no
    /// prize is ticked off.
    /// </summary>
    /// <param name="isStreak">A loss takes the previous wins away.</param>
    public async Task PlayLesson(int wins, bool isStreak)
    {
        Say("First across wins!");
        for (int i = 1; i < DuelSide.PLANKS; i++)
        {
            playerView.Build(i, isQuiet: false);
            opponentView.Build(i / 2, isQuiet: false);
            await Clock.GameDelay(PLANK_SECONDS, UntilDestroyed);
        }

        await Clock.GameDelay(Gestures.MOMENT_TO_LOOK, UntilDestroyed);
        playerView.Return();
        opponentView.Return();
        Say(isStreak ? $"Win {wins} in a row!" : $"Win {wins} times!");
        foreach (MilestonePanelItemView step in milestonesPanelView.milestones.Where(step => step.SceneObject.IsActive))
        {
            step.Beat();
            await Clock.GameDelay(STEP_SECONDS, UntilDestroyed);
        }

        milestonesPanelView.grandPrizeView.SmallJoy(DuelSide.PLANKS);
        await Clock.GameDelay(Gestures.MOMENT_TO_LOOK, UntilDestroyed);
    }

    /// <summary>True when the player starts the duel, false when they close the panel.</summary>
    /// <param name="refusal">Counts as a no, like closing the panel.</param>
    public Task<bool> AskForStart(int seconds, CancellationToken untilCancelled, SceneEvent? refusal = null)
    {
        clock.Text = $"{TimeSpan.FromSeconds(seconds):m\\:ss}";
        ShowFoot(start);
        return Ask(startButton, null, untilCancelled, refusal);
    }

    public async Task PlayEnd(bool isWon)
    {
        Say(isWon ? "You were first!" : "So close!");
        await CloseGap(isWon);
    }

    /// <summary>Places the last plank, raises the winner's flag, and drops the loser into the water.</summary>
    private async Task CloseGap(bool isWon)
    {
        (DuelSide winner, DuelSide loser) = isWon ? (playerView, opponentView) : (opponentView, playerView);
        clockPlace.Hide();
        winner.Reach();
        await Clock.GameDelay(0.12f, UntilDestroyed);
        (isWon ? won : lost).Play();
        flag.Show();
        Vector2 top = flagPlace ??= flag.Rect.AnchoredPosition;
        _ = flag.Animate(FLAG_SECONDS, t => flag.Rect.AnchoredPosition = top - new Vector2(0f, 170f * (1f - t)), Curve.OutBack);
        if (isWon)
            flag.Burst(Bursts.Confetti, 0.45f);
        await loser.Tip(TIP_SECONDS);
    }

    /// <summary>True for a rest, false to go on. Closing the panel counts as a rest.</summary>
    /// <param name="wins">The wins that the player still has. After a loss, they may just have paid for them.</param>
    public async Task<bool> AskForRest(bool isAfterWin, int wins, CancellationToken untilCancelled)
    {
        Say((isAfterWin, wins) switch
        {
            (true, _) => "One more?",
            (_, 0) => "Try again?",
            (_, 1) => "1 win kept! Try again?",
            _ => $"{wins} wins kept! Try again?",
        });
        ShowFoot(rest);
        return !await Ask(restDeclineButton, restAcceptButton, untilCancelled);
    }

    /// <summary>Shows the price for keeping the wins. The caller handles the buttons.</summary>
    /// <param name="images">The pictures of the currency's event, if it has some.</param>
    public void ShowLoseStreak(int wins, string currency, long price, IReadOnlyList<Dictionary<string, object?>>? images = null)
    {
        ShowLoseStreak(wins, "");
        restoreAcceptButton.Render(currency, price, images: images);
    }

    /// <param name="price">The price as text, for real money, an ad, or nothing.</param>
    public void ShowLoseStreak(int wins, string price)
    {
        Say(wins == 1 ? "Save your win?" : $"Save your {wins} wins?");
        restoreAcceptButton.Render(price);
        shortage.Text = "";
        ShowFoot(restore);
    }

    public void ShowShortage(string text)
    {
        shortage.Text = text;
        shortage.Beat();
    }

    public void ShowStreak() => ShowFoot(streak);

    /// <summary>
    /// Shows a text until the player has read it. It doesn't go by itself, as another button would then lie under the finger. False when the panel
    /// was closed or has gone on instead.
    /// </summary>
    /// <param name="elsewhere">Ends the text, too.</param>
    public async Task<bool> ShowInfo(string text, SceneEvent elsewhere)
    {
        if (words.SceneObject.IsActive)
            return false;

        ShowFoot(words);
        lesson.Text = text;
        lesson.Beat();
        TaskCompletionSource<bool> read = reading = new();
        Action close = () => read.TrySetResult(true);
        continueButton.OnClick.Add(close);
        elsewhere.Add(close);
        try
        {
            return await read.Task.WaitAsync(UntilDestroyed);
        }
        finally
        {
            continueButton.OnClick.Remove(close);
            elsewhere.Remove(close);
            if (words.SceneObject.IsActive)
                ShowFoot(streak);
        }
    }

    public override void Disabled()
    {
        base.Disabled();
        ShowBadgesBehind();
        OnDisappear.Raise();
    }

    public override void Destroyed()
    {
        StopDuelTimer();
        base.Destroyed();
    }

    /// <summary>True when the player agrees. Closing the panel counts as a no.</summary>
    private async Task<bool> Ask(Button yes, Button? no, CancellationToken untilCancelled, SceneEvent? refusal = null)
    {
        closeButton.Show();
        var answer = new TaskCompletionSource<bool>();
        Action accept = () => answer.TrySetResult(true), decline = () => answer.TrySetResult(false);
        yes.OnClick.Add(accept);
        no?.OnClick.Add(decline);
        closeButton.OnClick.Add(decline);
        refusal?.Add(decline);
        try
        {
            using var either = CancellationTokenSource.CreateLinkedTokenSource(untilCancelled, UntilDestroyed);
            return await answer.Task.WaitAsync(either.Token);
        }
        finally
        {
            yes.OnClick.Remove(accept);
            no?.OnClick.Remove(decline);
            closeButton.OnClick.Remove(decline);
            refusal?.Remove(decline);
            closeButton.Hide();
        }
    }

    /// <summary>Fades the badges that the panel covers, as they would look out at its sides.</summary>
    private void HideBadgesBehind()
    {
        (Vector2 min, Vector2 max) = FindArea(Rect);
        foreach (Rect badge in Rect.Parent!.Children.OfType<Rect>().Where(each => each != Rect && each.SceneObject.IsActive))
        {
            (Vector2 from, Vector2 to) = FindWholeArea(badge);
            float middle = badge.LocalPosition.Y + (0.5f - badge.Pivot.Y) * badge.Size.Y;
            if (min.Y < middle && middle < max.Y && min.X < to.X && from.X < max.X)
                covered.Add(badge.WithOne<CanvasGroup>());
        }

        foreach (CanvasGroup badge in covered)
        {
            badge.IgnoresPresses = true;
            badge.FadeTo(0f, FADE_SECONDS);
        }
    }

    private void ShowBadgesBehind()
    {
        foreach (CanvasGroup badge in covered.Where(badge => badge.Exists()))
        {
            badge.IgnoresPresses = false;
            badge.FadeTo(1f, FADE_SECONDS);
        }
        covered.Clear();
    }

    /// <summary>Returns the element's area in the parent's units, at full size even while the element grows.</summary>
    private static (Vector2 Min, Vector2 Max) FindArea(Rect element)
    {
        Vector2 size = element.Size, min = new Vector2(element.LocalPosition.X, element.LocalPosition.Y) - element.Pivot * size;
        return (min, min + size);
    }

    /// <summary>The same for all that can be seen of a badge, whose marks may stand over its edge.</summary>
    private static (Vector2 Min, Vector2 Max) FindWholeArea(Rect badge)
    {
        (Vector2 min, Vector2 max) = FindArea(badge);
        Vector2 place = new(badge.LocalPosition.X, badge.LocalPosition.Y);
        foreach (Rect part in badge.Children.OfType<Rect>().Where(part => part.SceneObject.IsActive))
        {
            (Vector2 from, Vector2 to) = FindWholeArea(part);
            (min, max) = (Vector2.Min(min, place + from), Vector2.Max(max, place + to));
        }

        return (min, max);
    }

    private void ShowTask(string text)
    {
        task.Text = text;
        task.Fill(taskMargins);
        taskPicture.Show();
    }

    private void ShowFoot(Rect wanted)
    {
        // A text that the player still reads would otherwise take a press that is meant for what follows it.
        if (wanted != words)
            reading?.TrySetResult(false);
        foreach (Rect part in (Rect[])[streak, start, rest, restore, words])
            part.SceneObject.SetActive(part == wanted);
    }

    private void ShowTime(string time)
    {
        clock.Text = time;
        if (duelTimer!.GetTimer() is > 0f and <= 10f && IsShowing)
        {
            clockPlace.Beat();
            hurry.Play();
        }
    }
}
