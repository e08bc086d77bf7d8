using System.Globalization;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The popups that the content ties to events, and how long each rests after it was shown.</summary>
public sealed class ChosenMoments(TitleData titleData, Player player, GameHost host) : IFeature
{
    private const string KEY = "popup_moments", SEEN = "popup_seen_", LEVEL = "Level";

    private Dictionary<string, Choice> choices = [];

    private DateTimeOffset Now => host.Clock.Provider.GetUtcNow();

    public void Init() => choices = titleData.GetDeserializedValue<Dictionary<string, Choice>>(KEY) ?? [];

    /// <param name="popup">The popup's name in the content.</param>
    public bool IsWanted(string popup, EventType moment, IReadOnlyDictionary<string, object?>? properties) =>
        !player.IsInTutorial && choices.GetValueOrDefault(popup) is { } choice
        && new Triggers(choice.triggers).ArePropertiesMet(
            $"{moment}", new Dictionary<string, object?>(properties ?? new Dictionary<string, object?>()) { [LEVEL] = player.GetLevel() })
        && !IsResting(popup, TimeSpan.FromHours(choice.rest_hours));

    public void Remember(string popup)
    {
        host.Preferences.SetText(SEEN + popup, Now.ToString("O", CultureInfo.InvariantCulture));
        host.Preferences.Save();
    }

    /// <summary>A time in the future comes from a changed clock, and doesn't count.</summary>
    private bool IsResting(string popup, TimeSpan rest) =>
        DateTimeOffset.TryParse(host.Preferences.GetText(SEEN + popup), CultureInfo.InvariantCulture, out DateTimeOffset seen)
        && seen <= Now && Now - seen < rest;

    private sealed record Choice(List<Trigger>? triggers = null, double rest_hours = 0);
}
