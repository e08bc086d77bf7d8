namespace Kestrane.Platform;

/// <summary>Asks players how their data may be used, as the law of their country requires.</summary>
public interface IConsentPrompt
{
    /// <summary>
    /// Returns the rules for the player's region. Throws when they can't be determined. After a restart of the game, it returns the same
    /// result.
    /// </summary>
    Task<ConsentStatus> Initialize(string rulesetId);

    /// <summary>Shows the short question, which disables the back key. <see cref="ShowSecondLayer"/> shows the detailed one.</summary>
    Task<ConsentAnswer> ShowFirstLayer();
    Task<ConsentAnswer> ShowSecondLayer();
}
