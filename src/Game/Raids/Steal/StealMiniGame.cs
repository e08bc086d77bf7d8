using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The screen of a steal. The opponent sleeps, and the player opens their chests until the jackpot or the alarm.</summary>
public sealed class StealMiniGame : MiniGame
{
    /// <summary>The number of the box from which on the sleeper is restless.</summary>
    private const int LOUD = 5;
    private const int COINS = 6;
    private const float WAVE_SECONDS = 0.07f, RATTLE_SECONDS = 1.2f;

    /// <summary>Seconds after which the player is shown what to press.</summary>
    private const float HESITATION = 3f;

    /// <summary>The minimum time between two chests in seconds, on the game's clock. It is too short to ignore an intended press.</summary>
    [SceneData] internal float coolDownTime = 0.12f;
    [SceneData] internal List<StealGameItem> stealGameItem = [];
    [SceneData] internal NamePlate avatarCard = null!;
    [SceneData] internal Button quitButton = null!;

    /// <summary>Leaves the steal early, with the coins in the sack. Until a chest is open, that could only be a mistake.</summary>
    [SceneData] internal Button leaveButton = null!;
    [SceneData] internal Image hint = null!;

    /// <summary>Says what ends the steal, as long as it lasts.</summary>
    [SceneData] internal Label rule = null!;

    [SceneData] internal Rect boosterBanner = null!;
    [SceneData] internal Label boosterMultiplierIndicator = null!;

    /// <summary>Follows the sack on the stage. The coins land here.</summary>
    [SceneData] internal Rect sack = null!;
    [SceneData] internal StealStage stage = null!;

    private readonly List<Task> flights = [];
    private IStealGame stealGame = null!;

    private double lastTimeClicked;
    private int opened;

    /// <summary>No chest can be opened, because the steal hasn't begun or is over.</summary>
    private bool isEndGame = true;

    public override void Created()
    {
        base.Created();
        foreach (StealGameItem item in stealGameItem)
            item.button.OnClick.Add(() => ItemClicked(item));
        quitButton.OnClick.Add(OnComplete.Raise);
        leaveButton.OnClick.Add(() => PerformCashout().Forget("Cashing out a steal"));
    }

    public override async Task RenderUI(ISocial game)
    {
        stealGame = (IStealGame)game;
        foreach (StealGameItem item in stealGameItem)
            item.Render(game.Terms.Multiplier > 1 ? "chestPurple" : "chestWood");

        boosterBanner.SceneObject.SetActive(game.Terms.Multiplier > 1);
        boosterMultiplierIndicator.Text = $"Coins x{game.Terms.Multiplier}";
        string jackpot = Conversion.FormatNumber(stealGame.PotentialCoins, NumberFormat.NoFormatting);
        avatarCard.Render(game.Opponent.DisplayName, $"Jackpot {jackpot}", game.Opponent.avatar);
        score.Render(stealGame.MinBankAmout, game.Terms.Bet, (BetTypes)game.Terms.BetType);
        await stage.Show(game.Terms.OpponentModel, game.Terms.PlayerModel);
        FillSack();
        isEndGame = false;
        StartRoutine(ShowWhatToPress());
    }

    public override void LateUpdate(float deltaTime) => sack.Position = sack.FromWindow(stage.sack.Transform.WindowPoint);

    private void ItemClicked(StealGameItem item)
    {
        if (isEndGame || item.IsOpen || Clock.GameTime - lastTimeClicked < coolDownTime)
            return;

        lastTimeClicked = Clock.GameTime;
        opened++;
        hint.Hide();
        StealStep step = stealGame.GetNextItem();
        isEndGame = step.boxId is StealBox.Jackpot or StealBox.Mine || stealGameItem.TrueForAll(chest => chest == item || chest.IsOpen);
        if (isEndGame)
        {
            // The steal may have more boxes than there are chests.
            stealGame.EndGame();
            leaveButton.PopOut();
            rule.Hide();
        }
        else if (stealGame.CanLeave && !leaveButton.SceneObject.IsActive)
        {
            leaveButton.PopIn();
        }

        Open(item, step, isEndGame).Forget("Opening a chest");
    }

    private async Task PerformCashout()
    {
        if (isEndGame)
            return;

        isEndGame = true;
        leaveButton.PopOut();
        rule.Hide();
        hint.Hide();
        stealGame.EndGame();
        try
        {
            stage.SneakOff();
            await Task.WhenAll(flights);
            await PrizeCounterFinish(stealGame);
        }
        finally
        {
            if (this.Exists())
                quitButton.PopIn();
        }
    }

    /// <summary>Shows the content of a chest. After the last one the player can leave, even if showing it has failed.</summary>
    private async Task Open(StealGameItem item, StealStep step, bool isLast)
    {
        try
        {
            switch (step.boxId)
            {
                case StealBox.Jackpot:
                    await TakeAll(item, step.diffBankAmount);
                    break;
                case StealBox.Mine:
                    await BeCaught(item);
                    break;
                default:
                    Task flight = Take(item, step.diffBankAmount);
                    flights.Add(flight);
                    await flight;
                    break;
            }

            if (isLast)
                await PrizeCounterFinish(stealGame);
        }
        finally
        {
            if (isLast && this.Exists())
                quitButton.PopIn();
        }
    }

    private async Task Take(StealGameItem item, int coins)
    {
        int number = opened;
        await item.Open(number);
        item.box.SmallJoy(number);
        if (number >= LOUD)
            stage.Disturb();

        await Joys.Fly([.. Enumerable.Repeat(item, COINS)], "coin", coins, score.counter);
        FillSack();
        item.LeaveEmpty(coins);
    }

    /// <summary>Opens the other chests too after the jackpot, the nearest first.</summary>
    private async Task TakeAll(StealGameItem jackpot, int coins)
    {
        await jackpot.OpenAsJackpot(opened);
        await Task.WhenAll(flights);
        this.Shout("Jackpot!");
        stage.Cheer();

        // The chest is moved behind the others, because the light around it would cover them.
        jackpot.Rect.SiblingIndex = 0;
        _ = jackpot.Transform.ScaleTo(1.35f, 0.35f, Curve.OutBack);
        jackpot.BigJoy().Forget("Celebrating the jackpot");

        Vector3 middle = jackpot.Transform.Position;
        StealGameItem[] others =
            [.. stealGameItem.Where(each => !each.IsOpen).OrderBy(each => Vector3.Distance(each.Transform.Position, middle))];
        foreach (StealGameItem other in others)
        {
            other.Open().Forget("Opening a chest");
            await Clock.GameDelay(WAVE_SECONDS, UntilDestroyed);
        }

        await Joys.Fly([jackpot, .. others, jackpot, .. others], "coin", coins, score.counter);
        FillSack();
        foreach (StealGameItem other in others)
            other.LeaveEmpty();
    }

    private async Task BeCaught(StealGameItem item)
    {
        await item.OpenAsAlarm(opened);
        await Task.WhenAll(flights);
        foreach (StealGameItem other in stealGameItem)
            other.Dim();

        // The chest with the alarm is moved in front of the others.
        item.Rect.SiblingIndex = stealGameItem.Max(other => other.Rect.SiblingIndex);
        Rect clock = item.Ring(RATTLE_SECONDS);
        await Clock.GameDelay(0.3f, UntilDestroyed);
        stage.view.camera.Feel().Shake(0.35f);
        await stage.Alarm();
        clock.PopOut();
    }

    private void FillSack() => stage.Fill((float)score.counter.Value / stealGame.PotentialCoins);

    /// <summary>Points at a chest when the player hesitates: at the first one, and in a tutorial at each next one too.</summary>
    private IEnumerator<Wait> ShowWhatToPress()
    {
        do
        {
            int known = opened;
            yield return Wait.Seconds(HESITATION);
            if (opened != known || isEndGame)
                continue;

            hint.Transform.SetParent(stealGameItem.Find(item => !item.IsOpen)!.Rect, keepWorldPose: false);
            hint.Show();
        }
        while (!isEndGame && !stealGame.CanLeave);
    }
}
