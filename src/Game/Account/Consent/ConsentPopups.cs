using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <param name="rules">The rules for the player's region. When empty, no popup opens, and the settings have no entry.</param>
internal sealed class ConsentPopups(string rules, Func<Popups> popups, Preferences preferences) : IConsentPrompt
{
    private const string QUESTION = "consentPopup", CHOICE = "consentChoicePopup";

    /// <summary>The preferences for the purposes, in the order of the popup's switches.</summary>
    private static readonly string[] purposes = ["consent_adverts", "consent_origin"];

    public Task<ConsentStatus> Initialize(string rulesetId) => Task.FromResult(new ConsentStatus(rules != "", rules));

    public async Task<ConsentAnswer> ShowFirstLayer()
    {
        while (true)
        {
            ConsentAnswer answer = (await Show(QUESTION)).Answer;
            if (answer != ConsentAnswer.Granular)
            {
                Remember(purposes.Select(_ => answer == ConsentAnswer.AcceptAll), answer);
                return answer;
            }

            // If the player closes the second popup without a choice, the first one opens again.
            answer = await ShowSecondLayer();
            if (answer != ConsentAnswer.NoInteraction)
                return answer;
        }
    }

    public async Task<ConsentAnswer> ShowSecondLayer()
    {
        ConsentPopup popup = await Show(CHOICE);
        Remember(popup.Choices, popup.Answer);
        return popup.Answer;
    }

    private async Task<ConsentPopup> Show(string id)
    {
        ConsentPopup popup = await popups().FindOrThrow<ConsentPopup>(id);
        popup.Render(purposes.Select(purpose => preferences.GetInt(purpose) == 1));
        await popups().OpenAndBlockUntilDeactivated(popup);
        return popup;
    }

    private void Remember(IEnumerable<bool> choices, ConsentAnswer answer)
    {
        if (answer == ConsentAnswer.NoInteraction)
            return;

        foreach ((string purpose, bool isAllowed) in purposes.Zip(choices))
            preferences.SetInt(purpose, isAllowed ? 1 : 0);
        preferences.Save();
    }
}
