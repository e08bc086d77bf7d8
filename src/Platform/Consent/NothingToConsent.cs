namespace Kestrane.Platform;

/// <summary>A desktop game without ads and tracking has nothing to ask.</summary>
public sealed class NothingToConsent : IConsentPrompt
{
    public bool IsInitialized { get; private set; }

    public Task<ConsentStatus> Initialize(string rulesetId)
    {
        IsInitialized = true;
        return Task.FromResult(new ConsentStatus(false, ""));
    }

    public Task<ConsentAnswer> ShowFirstLayer() => Task.FromResult(ConsentAnswer.NoInteraction);
    public Task<ConsentAnswer> ShowSecondLayer() => Task.FromResult(ConsentAnswer.NoInteraction);
}
