using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Tolvik;

/// <summary>Reports failed downloads, and what else goes wrong while views are filled.</summary>
internal static class QualityEvents
{
    private const int MAX_LENGTH = 100;

    /// <summary>Sends the beginning of the failure's texts.</summary>
    public static void Send(string eventName, Exception failure, string imageUrl = "", int retry = 0) =>
        Send(eventName, failure.ToString().Cut(MAX_LENGTH), failure.Message.Cut(MAX_LENGTH), imageUrl, retry);

    /// <summary>For what a view needs: sends the whole texts.</summary>
    public static void SendWhole(string eventName, Exception failure, string imageUrl = "") =>
        Send(eventName, failure.ToString(), failure.Message, imageUrl, retry: 0);

    private static void Send(string eventName, string error, string message, string imageUrl, int retry) =>
        EventsManager.Instance.SendEvent(new Dictionary<string, string>
        {
            ["table"] = "quality",
            ["event"] = eventName,
            ["error"] = error,
            ["error_message"] = message,
            ["image_url"] = imageUrl,
            ["retry_number"] = retry.ToString(CultureInfo.InvariantCulture),
            ["retry_delay"] = "0"
        });
}
