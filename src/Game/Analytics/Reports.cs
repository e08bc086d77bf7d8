using System.Globalization;

namespace Kestrane.Tarnhold;

/// <summary>Reports in one line: <c>Send("gae", "reward_collected", ("amount", amount))</c>. All classes of the game can.</summary>
public static class Reports
{
    /// <summary>With the next batch. Yes is 1 and no is 0; details without a value are left out.</summary>
    public static void Send(string table, string name, params IEnumerable<(string Key, object? Value)> details) =>
        EventsManager.Instance.SendEvent(Write(table, name, details));

    /// <summary>At once, with everything that waits: the game may be gone in a moment.</summary>
    public static void SendNow(string table, string name, params IEnumerable<(string Key, object? Value)> details) =>
        EventsManager.Instance.SendEventNow(Write(table, name, details));

    private static Dictionary<string, string> Write(string table, string name, IEnumerable<(string Key, object? Value)> details)
    {
        var payload = new Dictionary<string, string> { ["table"] = table, ["event"] = name };
        foreach ((string key, object? value) in details)
        {
            if (value != null)
                payload[key] = value is bool isSet ? isSet ? "1" : "0" : Convert.ToString(value, CultureInfo.InvariantCulture)!;
        }

        return payload;
    }
}
