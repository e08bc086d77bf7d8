namespace Kestrane.Platform;

/// <summary>Asks the player what may be done with their data, as the law of their country wants it.</summary>
public interface IConsentPrompt
{
    /// <summary>
    /// Finds out which rules hold here. Throws when that isn't possible. A game that begins anew asks again, and gets the same answer.
    /// </summary>
    Task<ConsentStatus> Initialize(string rulesetId);

    /// <summary>The short question, which blocks the back key, and the detailed one.</summary>
    Task<ConsentAnswer> ShowFirstLayer();
    Task<ConsentAnswer> ShowSecondLayer();
}
