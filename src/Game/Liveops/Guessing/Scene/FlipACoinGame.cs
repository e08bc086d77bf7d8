using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The player calls a side of the coin. It is tossed, and stands on its edge for a moment.</summary>
public sealed class FlipACoinGame : GuessingGame
{
    private const int SUN = 1;
    private const float NEARER = 1.2f, SECONDS_TO_SEE = 0.5f;

    [SceneData] internal TossedCoin coin = null!;

    /// <summary>The two sides to call, each with its prize and the number of the round.</summary>
    [SceneData] internal List<(Image Plate, PrizePanel Prize, Label Round)> sides = [];

    /// <summary>The point from which prizes fly.</summary>
    private Transform source = null!;

    /// <summary>False, because the coin is only turned over to the side that was called.</summary>
    public override bool AsksAgain => false;

    protected override string Question => "Your call!";

    public override async Task Open()
    {
        await base.Open();
        source = coin.Add<Transform>("Source").Standing(0f, 1.2f, 0f);
        coin.OnStand.Add(theatre.HoldBreath);
        coin.OnStand.Add(() => theatre.view.camera.Feel().ComeCloser(NEARER));
    }

    /// <summary>Shows the prize of each side. A side that can't win shows none.</summary>
    public override async Task Prepare(IReadOnlyList<ShownChoice> choices, int round)
    {
        theatre.Wonder();
        string number = string.Create(CultureInfo.InvariantCulture, $"Round {round}");
        foreach ((int i, (Image plate, PrizePanel prize, Label label)) in sides.Index())
        {
            ShownChoice? side = choices.ElementAtOrDefault(i);
            label.Text = number;
            plate.SceneObject.SetActive(side is { IsWin: true, Prize.Count: > 0 });
            await prize.Render(side?.Prize ?? new Dictionary<string, object?>());
        }
    }

    public override async Task<Component> ShowWin(int choice, IReadOnlyDictionary<string, object?> prize)
    {
        await coin.Toss(isSunNext: choice == SUN);
        theatre.Cheer();
        coin.Burst(Bursts.Coins, 1.5f);
        screen.Shout(choice == SUN ? "Sun it is!" : "Sprout it is!", Weight.Great);
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
        return source;
    }

    public override async Task<Component> ShowLoss(int choice, IReadOnlyDictionary<string, object?> prize)
    {
        await coin.Toss(isSunNext: choice != SUN);
        theatre.Regret();
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
        return source;
    }

    protected override void SetInteractable(bool isInteractable)
    {
        base.SetInteractable(isInteractable);
        IEnumerable<Image> prizes = sides.SelectMany(side => side.Plate.SceneObject.GetAllBelow<Image>());
        foreach (Image part in Choices.SelectMany(choice => choice.SceneObject.GetAllBelow<Image>()).Except(prizes))
            part.Color = isInteractable ? Color.White : Color.Gray;
    }
}
