namespace Kestrane.Ombrix;

/// <summary>Some hats, and a dove under one of them. They are mixed so quickly that one can only believe to have followed.</summary>
public sealed class VadizGame : GuessingGame
{
    private const int FEWEST_SWAPS = 5, MOST_SWAPS = 10;

    [SceneData] internal HatTrick trick = null!;

    private int rounds;

    public override bool AsksAgain => true;

    protected override string Question => "Which hat?";

    public override async Task Open()
    {
        await base.Open();
        await trick.GetReady();
        for (int i = 0; i < Hats.MORE; i++)
            AddChoice(trick.hats.AddButton(i));
    }

    public override async Task Prepare(GuessedPrize prize, bool isHarder)
    {
        int count = isHarder ? Hats.MORE : Hats.FEW;
        if (count > trick.hats.Count)
            screen.Shout("One more hat!", Weight.Good);
        await trick.hats.Lay(count);
        await trick.Present(prize);
        theatre.Wonder();
        await trick.hats.Shuffle(Math.Min(FEWEST_SWAPS + rounds++, MOST_SWAPS));
    }

    public override Task<Component> ShowWin(int choice, GuessedPrize prize) => trick.RevealWin(choice, prize);

    public override Task ShowLoss(int choice) => trick.RevealNothing(choice);
}
