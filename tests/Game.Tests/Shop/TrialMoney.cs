using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;

namespace Kestrane.Tests.Shop;

/// <summary>Helps with games in which some things cost trial money.</summary>
internal static class TrialMoney
{
    /// <summary>Restarts server and game with trial payments, as developers start them.</summary>
    public static TrialAppStore TakeMoney(this PlayedBoard game, string at)
    {
        game.Server.Stop();
        game.Server.TakesTrialMoney = true;
        game.Server.Start();
        var store = new TrialAppStore(Path.Combine(game.Server.PlayerFolder, "trial-receipts.json"));
        game.Config.Platform = game.Config.Platform with { AppStore = store };
        game.ComeBackAt(at);
        return store;
    }

    /// <summary>Waits for the trial payment's popup, and presses the chosen button.</summary>
    public static void AnswerPayment(this PlayedBoard game, Func<TrialPaymentPopup, Button> choose)
    {
        game.RunUntil(() => game.Router.popUps.FindShown<TrialPaymentPopup>() != null);
        game.Run(0.5f);
        game.Click(choose(game.Router.popUps.FindShown<TrialPaymentPopup>()!));
    }
}
