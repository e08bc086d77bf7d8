namespace Kestrane.Server;

/// <summary>The challenge that runs once a season.</summary>
internal sealed class AnimalChallenge(EventFrame frame, Catalog catalog, EventPrizes prizes, Actions actions)
    : AnimalEvent(frame, catalog, prizes, actions, "AnimalChallenge", "characters/challenge");

/// <summary>
/// The player's first challenge, by their own clock, where the calendar has a place for it. The game asks for it instead of the usual one as
/// long as the login says so.
/// </summary>
internal sealed class FirstAnimalChallenge(EventFrame frame, Catalog catalog, EventPrizes prizes, Actions actions)
    : AnimalEvent(frame, catalog, prizes, actions, "TutorialAnimalChallenge", "characters/first"), ILoginStep
{
    private const string VARIABLE = "tutorial_animal_challenge";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        DateTimeOffset last = Frame.Now + grace;
        bool isWon = Frame.Calendar.Find(player, Id, Frame.Now) is { } run && IsWon(player, run);
        variables[VARIABLE] = !isWon && Frame.Calendar.IsAhead(player, Id, last) ? "true" : "false";
    }
}

/// <summary>What the game asks about animals that can be won.</summary>
internal sealed class AnimalCalls(Every<AnimalEvent> all)
{
    /// <summary>Each id counts once, however often it is sent. Only the server decides which part is bought, and its price.</summary>
    [Procedure("PurchaseAnimalChallengeStep")]
    public void Purchase(PlayerSession player, PurchaseRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        if (!all.Any(known => known.TryPurchase(player)))
            throw Refusal.NotNow("There is no animal to be won now");
    });

    /// <summary>The game doesn't call this: it remembers on the device which characters were seen.</summary>
    [Procedure("GetAnimalChallengeSeenCharacters")]
    public string[] GetSeen(PlayerSession player) => [];

    internal sealed record PurchaseRequest(string TransactionId);
}
