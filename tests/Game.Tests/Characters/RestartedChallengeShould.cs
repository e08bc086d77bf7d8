using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Characters;

/// <summary>The game ends in the middle of a step to an animal, and is started again.</summary>
public sealed class RestartedChallengeShould : IDisposable
{
    private const string PURCHASE = "PurchaseAnimalChallengeStep";
    private static readonly DateTimeOffset start = new(2026, 1, 14, 12, 30, 0, TimeSpan.Zero);

    private readonly LentTime time = new(start);
    private readonly StartedServer server;
    private readonly FaultyNetwork network = new();

    public RestartedChallengeShould() => server = new StartedServer(time);

    public void Dispose() => server.Dispose();

    /// <param name="hasArrived">Whether the server has carried out the step, so that only its answer was lost.</param>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    [InlineData(3, false)]
    [InlineData(3, true)]
    public void CountTheStepOnce(int step, bool hasArrived)
    {
        string player;
        using (StartedGame beginner = Visit(start))
            server.Change(player = beginner.Player.GetPlayFabId(), record =>
            {
                record.Level = 12;
                server.Get<Calendar>().GrantDailyReward(record);
            });

        using (StartedGame first = Visit(start))
        {
            first.GiveTokens(server, 100);
            CharacterPage page = first.OpenCharacters();
            for (int i = 0; i < step; i++)
                first.BuyStep(page);

            bool isCut = true;
            network.Answer = request => isCut && !hasArrived && IsPurchase(request) ? throw new HttpRequestException("The line was cut") : null;
            network.LosesAnswer = request => isCut && hasArrived && IsPurchase(request);
            first.ExpectsErrors = true;
            first.Click(page.currentStepView.purchaseButton);
            first.Run(1f);
        }

        (network.Answer, network.LosesAnswer) = (_ => null, _ => false);
        using StartedGame second = Visit(start.AddMinutes(10));
        AnimalChallengeManager challenge = second.Find<GameManager>().Managers!.Features.Get<AnimalChallengeManager>();
        int[] prices = [10, 20, 30, 40];
        Assert.Equal((step + 1, prices[..(step + 1)].Sum()), (challenge.GetUserData().CurrentStep, challenge.GetUserData().Score));
        Assert.Equal(prices[(step + 1)..].Sum(), second.Player.GetCurrency("AT"));
        Assert.Equal(step == 3, second.Find<GameManager>().Models.Characters.ById("pig")!.isOwned);
        Assert.Equal(
            server.Look(player, record => record.Balances.All()).OrderBy(entry => entry.Key),
            second.Player.virtualCurrency.OrderBy(entry => entry.Key));

        CharacterPage again = second.OpenCharacters();
        Assert.Equal(step == 3, again.selectButton.SceneObject.IsActiveInScene);
    }

    private static bool IsPurchase(HttpRequestMessage request) => request.RequestUri!.AbsolutePath.EndsWith(PURCHASE, StringComparison.Ordinal);

    private StartedGame Visit(DateTimeOffset at)
    {
        var game = new StartedGame(server, at);
        time.Source = game.Host.Clock.Provider;
        game.Config.WrapTransport = network.Wrap;
        foreach (string known in (string[])["HasSeenBetPopup", "HasSeenAutoPlayPopup"])
            game.Host.Preferences.SetInt(known, 1);
        game.Start();
        game.RunToBoard();
        return game;
    }
}
