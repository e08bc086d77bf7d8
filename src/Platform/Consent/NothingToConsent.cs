namespace Kestrane.Platform;

/// <summary>A desktop game without ads and tracking has nothing to ask.</summary>
public sealed class NothingToConsent : IConsentPrompt
{
    public Task<ConsentStatus> Initialize(string rulesetId) => Task.FromResult(new ConsentStatus(false, ""));
    public Task<ConsentAnswer> ShowFirstLayer() => Task.FromResult(ConsentAnswer.NoInteraction);
    public Task<ConsentAnswer> ShowSecondLayer() => Task.FromResult(ConsentAnswer.NoInteraction);
}
