using System.Globalization;

namespace Kestrane.Rules;

/// <summary>Decides whether a moment opens an offer or an event. One matching trigger is enough; without triggers, it never opens.</summary>
public sealed class Triggers(IReadOnlyList<Trigger>? triggers)
{
    private const int MAX_PRIORITY = 10;

    /// <param name="properties">The moment's properties: balances, the level, what was bought or completed.</param>
    public bool ArePropertiesMet(string eventName, IReadOnlyDictionary<string, object?> properties) =>
        Of(eventName).Any(trigger => CheckAllProperties(properties, trigger));

    /// <summary>Returns the priority for a moment. The offer with the lowest number is shown first.</summary>
    public int GetPriority(string eventName) => Of(eventName).FirstOrDefault() is { Priority: >= 1 } first ? first.Priority : MAX_PRIORITY;

    private IEnumerable<Trigger> Of(string eventName) => triggers?.Where(trigger => trigger.Id == eventName) ?? [];

    private static bool CheckAllProperties(IReadOnlyDictionary<string, object?> properties, Trigger trigger) =>
        Check(properties, "preemptivePromotionId", id => trigger.PreemptivePromotionIds?.Contains(id) == true)
        && Check(properties, "multiOfferId", id => trigger.MultiOfferId == id)
        && Check(properties, "liveops_id", id => trigger.LiveopsId == id)
        && Check(properties, "chain_index", index => Write(trigger.ChainIndex) == index)
        && CheckRangeProperties(properties, trigger);

    /// <summary>Checks a property. If the moment doesn't have it, the check is passed; if its value is null, it isn't.</summary>
    private static bool Check(IReadOnlyDictionary<string, object?> properties, string key, Func<string, bool> isMet) =>
        !properties.TryGetValue(key, out object? value) || (value != null && isMet(Write(value)));

    private static bool CheckRangeProperties(IReadOnlyDictionary<string, object?> properties, Trigger trigger) =>
        trigger.Properties?.All(range =>
            !long.TryParse(
                Write(properties.GetValueOrDefault(range.Key)), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long number)
            || range.Value.Contains(number)) != false;

    private static string Write(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
