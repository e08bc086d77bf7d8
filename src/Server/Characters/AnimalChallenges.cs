namespace Kestrane.Server;

/// <summary>The challenge that runs once a season.</summary>
internal sealed class AnimalChallenge(EventFrame frame, Catalog catalog, EventPrizes prizes, Actions actions)
    : AnimalEvent(frame, catalog, prizes, actions, "AnimalChallenge", "characters/challenge");

/// <summary>
/// The player's first challenge. It runs by the player's own calendar, as soon as that has a free slot. The game asks for it instead of the
/// usual challenge while the login's variables say so.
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

/// <summary>Answers the game's calls about the animal challenges.</summary>
internal sealed class AnimalCalls(Every<AnimalEvent> all)
{
    /// <summary>
    /// Buys the next part of the challenge, once for each transaction id. The server alone decides which part that is, and its price.
    /// </summary>
    [Procedure("PurchaseAnimalChallengeStep")]
    public void Purchase(PlayerSession player, PurchaseRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        if (!all.Any(known => known.TryPurchase(player)))
            throw Refusal.NotNow("There is no animal to be won now");
    });

    /// <summary>Returns nothing: the game remembers on the device which characters the player has seen, and doesn't call this.</summary>
    [Procedure("GetAnimalChallengeSeenCharacters")]
    public string[] GetSeen(PlayerSession player) => [];

    internal sealed record PurchaseRequest(string TransactionId);
}
