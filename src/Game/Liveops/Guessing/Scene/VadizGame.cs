namespace Kestrane.Ombrix;

/// <summary>The player looks for the dove under one of several hats. Nobody can follow it: the odds decide where it is.</summary>
public sealed class VadizGame : GuessingGame
{
    private const int FEWEST_TURNS = 2, MOST_TURNS = 4;

    [SceneData] internal HatTrick trick = null!;

    private int rounds;

    public override bool AsksAgain => true;

    protected override string Question => "Which hat?";

    internal override void Dress(TheatreLook look)
    {
        base.Dress(look);
        trick.hats.Form = look.Hat;
    }

    public override async Task Open()
    {
        await base.Open();
        AddTargets();
    }

    public override async Task Prepare(IReadOnlyList<ShownChoice> choices, int round)
    {
        if (round > 1 && choices.Count > trick.hats.Count)
            screen.Shout("One more hat!", Weight.Good);
        await trick.hats.Lay(choices.Count);
        AddTargets();
        await trick.Present(choices);
        theatre.Wonder();
        await trick.hats.Shuffle(Math.Min(FEWEST_TURNS + rounds++, MOST_TURNS));
    }

    public override Task<Component> ShowWin(int choice, IReadOnlyDictionary<string, object?> prize) => trick.RevealWin(choice, prize);

    public override Task<Component> ShowLoss(int choice, IReadOnlyDictionary<string, object?> prize) => trick.RevealLoss(choice, prize);

    private void AddTargets()
    {
        for (int i = Choices.Count; i < trick.hats.Count; i++)
            AddChoice(trick.hats.AddButton(i));
    }
}
