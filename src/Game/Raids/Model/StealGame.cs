namespace Kestrane.Tolvik;

/// <summary>A steal whose boxes the server has filled.</summary>
public sealed class StealGame(Client client, StealData data) : StealGames(client, data)
{
    public override async Task Start(RaidTerms terms)
    {
        // The opened boxes are stored before and after this call, because the server may begin the steal before the game has its answer, and may
        // replace the match.
        Client!.KeepOpened(Opened);
        await base.Start(terms);
        Client.KeepOpened(Opened);
    }

    public override async Task QuitGame()
    {
        ReportStep("steal_end");
        TakeRewards(await QuitGame<SocialCompleteResult>(
            CLOSE, ("bet", Terms.Bet), ("is_bet_version", true), ("lite_mode", Terms.IsLiteMode), ("opened_boxes", Opened.Count)));
    }
}
