/*
 * Shows the consent prompt and reduces its answer to two flags: whether there is an answer to
 * apply, and whether it allows tracking. Initialize fetches the region's status, on which
 * CollectConsents and the region properties depend. CollectConsents records in the preferences
 * that it is done, and later starts then skip it; ConsentUpdateRequested ignores that record, so
 * the choice can be changed at any time. Both ask through Ask, which reports the opening and the
 * answer as events.
 */
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Asks for the player's consent under the rules of their region, until they have answered on this installation.</summary>
public sealed class UserCentricsConsentService
{
    private const string USERCENTRICS_CONSENT_KEY = "usercentrics_consent_key";
    private const string RULESET_ID = "furrowmintRule";

    private static readonly Dictionary<string, ConsentRegionType> regions = new()
    {
        ["furrowmintUsa1"] = ConsentRegionType.UsaStates,
        ["furrowmintTcf1"] = ConsentRegionType.EuropeTcf,
        ["furrowmintGdpr"] = ConsentRegionType.EuropeTcfAndGdpr,
        ["furrowmintRest"] = ConsentRegionType.RestOfTheWorld
    };

    private readonly IConsentPrompt prompt;
    private readonly GameHost host;
    /// <summary>
    /// Stays null until Initialize succeeds. Until then HasRules is false and CollectConsents
    /// answers with a refusal.
    /// </summary>
    private ConsentStatus? status;

    public UserCentricsConsentService(IConsentPrompt prompt, GameHost host)
    {
        this.prompt = prompt;
        this.host = host;
    }

    public bool HasRules => !string.IsNullOrEmpty(status?.SettingsId);
    /// <summary>
    /// A missing or unlisted id gives RestOfTheWorld, because that is the enum's value 0.
    /// </summary>
    public ConsentRegionType ActiveRegionType => regions.GetValueOrDefault(status?.SettingsId ?? "");

    public async Task Initialize()
    {
        try
        {
            status = await prompt.Initialize(RULESET_ID);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Preparing the question for consent", failure);
        }
    }

    /// <summary>Asks at the login. If the question can't be shown, consent counts as refused, and the next start asks again.</summary>
    public async Task<ConsentCollectData> CollectConsents()
    {
        // The default has IsCollected false, which tells ConsentsManager to keep the stored
        // choice.
        if (host.Preferences.Has(USERCENTRICS_CONSENT_KEY))
            return default;

        // Returns without setting the key, so that the next start tries again.
        if (status is not { } rules)
            return new ConsentCollectData(true, false);

        try
        {
            // Where the rules don't require the question, consent counts as given and no popup
            // opens. Otherwise only AcceptAll allows tracking: a player who permits one of two
            // purposes answers Granular, which gives false.
            bool isAllowed = !rules.ShouldCollectConsent || await Ask(prompt.ShowFirstLayer, "Login") == ConsentAnswer.AcceptAll;
            // Written only once the prompt has returned, so an exception leaves the question open
            // for the next start.
            host.Preferences.SetInt(USERCENTRICS_CONSENT_KEY, 1);
            return new ConsentCollectData(true, isAllowed);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Asking for consent", failure);
            return new ConsentCollectData(true, false);
        }
    }

    /// <summary>Asks from the settings. If the player closes the popup without an answer, nothing changes.</summary>
    public async Task<ConsentCollectData> ConsentUpdateRequested()
    {
        try
        {
            ConsentAnswer answer = await Ask(prompt.ShowSecondLayer, "Settings");
            // NoInteraction gives (false, false), which changes nothing; DenyAll and Granular give
            // (true, false), and AcceptAll gives (true, true).
            return new ConsentCollectData(answer != ConsentAnswer.NoInteraction, answer == ConsentAnswer.AcceptAll);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Changing the consent", failure);
            return default;
        }
    }

    private async Task<ConsentAnswer> Ask(Func<Task<ConsentAnswer>> show, string source)
    {
        // Sent before the prompt is shown, so a prompt that throws leaves an opened event without
        // a clicked one.
        SendEvent("cmp_ads_consent_popup_opened", "source", source);
        ConsentAnswer answer = await show();
        SendEvent("cmp_ads_consent_popup_clicked", "action_taken", answer switch
        {
            ConsentAnswer.AcceptAll => "accept_all",
            ConsentAnswer.DenyAll => "deny_all",
            ConsentAnswer.Granular => "managed_preferences",
            _ => "no_interaction"
        });
        return answer;
    }

    /// <summary>
    /// The configuration id is empty while no status has been fetched, as can happen when the
    /// settings ask after a failed Initialize.
    /// </summary>
    private void SendEvent(string eventName, string key, string value) =>
        Send("login", eventName, (key, value), ("configuration_id", status?.SettingsId ?? ""));
}
