namespace Kestrane.Tolvik;

/// <summary>A steal whose boxes the server has filled.</summary>
public sealed class StealGame(Client client, StealData data) : StealGames(client, data)
{
    public override async Task Start(RaidTerms terms)
    {
        await base.Start(terms);
        KeepOpened(0);
    }

    public override async Task QuitGame()
    {
        ReportStep("steal_end");
        List<(string Key, object? Value)> message = [("bet", Terms.Bet), ("is_bet_version", true), ("lite_mode", Terms.IsLiteMode)];
        if (OpenedBoxes is { } opened)
            message.Add(("opened_boxes", opened));
        TakeRewards(await QuitGame<SocialCompleteResult>(CLOSE, message));
    }
}
