namespace Kestrane.Ombrix;

/// <summary>Sprout or sun? The coin takes its time, and stands on its edge for a breath.</summary>
public sealed class FlipACoinGame : GuessingGame
{
    private const int SUN = 1;
    private const float NEARER = 1.2f, SECONDS_TO_SEE = 0.5f;

    [SceneData] internal TossedCoin coin = null!;

    /// <summary>From there prizes fly.</summary>
    private Transform source = null!;

    /// <summary>The side that was called stays: the coin is turned over for it.</summary>
    public override bool AsksAgain => false;

    protected override string Question => "Your call!";

    public override async Task Open()
    {
        await base.Open();
        source = coin.Add<Transform>("Source").Standing(0f, 1.2f, 0f);
        coin.OnStand.Add(theatre.HoldBreath);
        coin.OnStand.Add(() => theatre.view.camera.Feel().ComeCloser(NEARER));
    }

    public override Task Prepare(GuessedPrize prize, bool isHarder)
    {
        theatre.Wonder();
        return Task.CompletedTask;
    }

    public override async Task<Component> ShowWin(int choice, GuessedPrize prize)
    {
        await coin.Toss(isSunNext: choice == SUN);
        theatre.Cheer();
        coin.Burst(Bursts.Coins, 1.5f);
        screen.Shout(choice == SUN ? "Sun it is!" : "Sprout it is!", Weight.Great);
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
        return source;
    }

    public override async Task ShowLoss(int choice)
    {
        await coin.Toss(isSunNext: choice != SUN);
        theatre.Regret();
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
    }

    protected override void SetInteractable(bool isInteractable)
    {
        base.SetInteractable(isInteractable);
        foreach (Image part in Choices.SelectMany(choice => choice.SceneObject.GetAllBelow<Image>()))
            part.Color = isInteractable ? Color.White : Color.Gray;
    }
}
