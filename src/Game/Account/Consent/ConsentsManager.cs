/*
 * Keeps whether tracking for adverts is allowed, in memory and in the preferences, and tells
 * listeners when an answer is applied. UserCentricsConsentService does the asking, at the login
 * and from the settings, and both paths end in Apply. Initialize must complete before
 * CollectConsent, because without the rules the service reports a refusal instead of asking.
 */
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Asks for consent to tracking at the login until the player has answered, and again when they open it in the settings.</summary>
public sealed class ConsentsManager
{
    private const string ADS_CONSENT_KEY = "ads_consent";

    private readonly UserCentricsConsentService service;
    private readonly GameHost host;

    public ConsentsManager(IConsentPrompt prompt, GameHost host)
    {
        this.host = host;
        service = new UserCentricsConsentService(prompt, host);
        IsConsentAllowed = host.Preferences.GetInt(ADS_CONSENT_KEY) == 1;
    }

    public event Action<bool>? OnConsentChanged;

    public bool IsConsentAllowed { get; private set; }
    public ConsentRegionType RegionType => service.ActiveRegionType;

    /// <summary>Whether the settings offer the choice.</summary>
    public bool HasSettings => service.HasRules;

    public Task Initialize() => service.Initialize();

    public async Task CollectConsent()
    {
        ConsentCollectData answer = await service.CollectConsents();
        // Not collected means that an earlier start has recorded an answer; the value restored by
        // the constructor then stays.
        if (answer.IsCollected)
            Apply(answer.IsAllowed);
    }

    public void ConsentUpdateRequested() => UpdateConsent().Forget("Changing the consent");

    private async Task UpdateConsent()
    {
        ConsentCollectData answer = await service.ConsentUpdateRequested();
        // Confirming the same choice in the settings sends no event and doesn't call the
        // listeners.
        if (answer.IsCollected && answer.IsAllowed != IsConsentAllowed)
            Apply(answer.IsAllowed);
    }

    private void Apply(bool isAllowed)
    {
        // Set before the listeners run, so that they read the new value here too.
        IsConsentAllowed = isAllowed;
        Send("consents", "ads_tracking_consent", ("consent_given", isAllowed.ToString()));
        host.Preferences.SetInt(ADS_CONSENT_KEY, isAllowed ? 1 : 0);
        OnConsentChanged?.Invoke(isAllowed);
    }
}
