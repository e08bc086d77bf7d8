namespace Kestrane.Platform;

/// <summary>Asks the player what may be done with their data, as the law of their country wants it.</summary>
public interface IConsentPrompt
{
    bool IsInitialized { get; }

    /// <summary>Finds out which rules hold here. Throws when that isn't possible.</summary>
    Task<ConsentStatus> Initialize(string rulesetId);

    /// <summary>The short question, which blocks the back key, and the detailed one.</summary>
    Task<ConsentAnswer> ShowFirstLayer();
    Task<ConsentAnswer> ShowSecondLayer();
}
