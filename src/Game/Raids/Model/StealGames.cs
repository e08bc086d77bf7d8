using Kestrane.Ombrix;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>
/// A steal, in which the player opens boxes until the jackpot or the alarm. All contents were decided when the steal was found, so the game tells
/// the server only at the end how many boxes were opened.
/// </summary>
public abstract class StealGames(Client? client, StealData data)
    : Raid(client, data.match_id, OutcomeIds.STEAL, data.opponent, data.opponent_type), IStealGame
{
    private const string EMPTY = "steal_empty", JACKPOT = "steal_jackpot", MINE = "steal_mine";
    private const string BOXES = "steal";

    private readonly List<StealStep> stepsFlow = [];

    private long startTime;

    public int MinBankAmout => data.minimum_prize;
    public int PotentialCoins => data.potential_prize;
    public int BankAmount { get; private set; } = data.minimum_prize;

    /// <summary>Null until the steal has ended.</summary>
    public StealResult? stealResult { get; private set; }

    /// <summary>Whether the player can leave before the end. A scripted steal is played to its end.</summary>
    public virtual bool CanLeave => !IsScripted;

    /// <summary>A replaced match may have other coins in its boxes.</summary>
    public override bool IsUnsure => IsReplaced;

    private IEnumerable<(string Key, object? Value)> Standing =>
    [
        ("steal_guesses_flow", Json.Write(stepsFlow)), ("guess_count", stepsFlow.Count), ("bank_amount", BankAmount),
        ("steal_user_type", OpponentType), ("steal_balance", PotentialCoins), ("steal_target_level", Opponent.level),
        ("steal_userid", Opponent.id), ("steal_user_name", Opponent.name), ("steal_result", stealResult),
        ("is_steal_craze", Terms.Multiplier > 1)
    ];

    /// <summary>The boxes that the player has opened, for which the server pays.</summary>
    protected OpenedBoxes Opened => new(MatchId, stepsFlow.Count);

    public override long GetPrize() => BankAmount;
    public override bool GetSuccess() => stealResult == StealResult.JackPot;

    public StealStep GetNextItem()
    {
        if (stepsFlow.Count == 0)
            startTime = Clock.GetTimestamp();

        TellTurn();
        StealStep step = OpenNext();
        Client?.KeepOpened(Opened);
        ReportStep("steal_guess", ("guess", Json.Write(step)));
        return step;
    }

    /// <summary>Ends the steal with the coins so far. Has no effect after the jackpot or the alarm.</summary>
    public void EndGame() => stealResult ??= StealResult.CashOut;

    /// <summary>Ends the steal with the coins so far. In a scripted steal all boxes are opened, because the server pays for all of them.</summary>
    public override async Task GiveUp()
    {
        await base.GiveUp();
        while (IsScripted && stealResult == null)
            OpenNext();
        EndGame();
        if (Client is { } client)
            await client.EndSteal(Opened);
    }

    public override IEnumerable<(string Key, object? Value)> Describe() =>
    [
        ("steal_balance", PotentialCoins), ("steal_target_level", Opponent.level), ("steal_userId", Opponent.id),
        ("steal_user_type", OpponentType), ("steal_reward", BankAmount), ("steal_result", stealResult), ("steal_is_doubled", false.ToString())
    ];

    public override void Report(string happening) => Send(Id, happening, Standing);

    /// <summary>Reports an event of the boxes, which have a table of their own.</summary>
    protected void ReportStep(string happening, params IEnumerable<(string Key, object? Value)> more) => Send(BOXES, happening,
    [
        .. Standing, ("is_doubled", false.ToString()), ("duration", stepsFlow.Count > 0 ? Clock.GetElapsedTime(startTime).TotalSeconds : 0d),
        ("current_bet", Terms.Bet), ("steal_balance_bet", (long)Terms.Bet * BankAmount), .. more
    ]);

    private StealStep OpenNext()
    {
        // The list should end with the jackpot or the alarm. If it doesn't, the alarm comes after it.
        StealStep step = Take(stepsFlow.Count < data.turns.Count ? data.turns[stepsFlow.Count] : new StealStep(MINE, new StealPrize(0)));
        stepsFlow.Add(step);
        return step;
    }

    private StealStep Take(StealStep step)
    {
        switch (step.id)
        {
            case EMPTY:
                BankAmount += step.prize.CN;
                return step with { diffBankAmount = step.prize.CN, boxId = StealBox.Empty };
            case JACKPOT:
                int rest = PotentialCoins - BankAmount;
                (BankAmount, stealResult) = (PotentialCoins, StealResult.JackPot);
                return step with { diffBankAmount = rest, boxId = StealBox.Jackpot };
            case MINE:
                stealResult = StealResult.Mine;
                return step with { diffBankAmount = 0, boxId = StealBox.Mine };
            default:
                return step with { diffBankAmount = step.prize.CN };
        }
    }
}
