using System.Globalization;

namespace Kestrane.Tarnhold;

/// <summary>Sends an analytics event in one line, from any class: <c>Send("gae", "reward_collected", ("amount", amount))</c>.</summary>
public static class Reports
{
    /// <summary>Sends the event with the next batch. Booleans become 1 and 0; null values are left out.</summary>
    public static void Send(string table, string name, params IEnumerable<(string Key, object? Value)> details) =>
        EventsManager.Instance.SendEvent(Write(table, name, details));

    /// <summary>Sends the event at once, with all that are waiting, in case the game is about to end.</summary>
    public static void SendNow(string table, string name, params IEnumerable<(string Key, object? Value)> details) =>
        EventsManager.Instance.SendEventNow(Write(table, name, details));

    internal static string WriteValue(object value) =>
        value is bool isSet ? isSet ? "1" : "0" : Convert.ToString(value, CultureInfo.InvariantCulture)!;

    private static Dictionary<string, string> Write(string table, string name, IEnumerable<(string Key, object? Value)> details)
    {
        var payload = new Dictionary<string, string> { ["table"] = table, ["event"] = name };
        foreach ((string key, object? value) in details)
        {
            if (value != null)
                payload[key] = WriteValue(value);
        }

        return payload;
    }
}
