using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Tolvik;

/// <summary>Reports failed downloads.</summary>
internal static class QualityEvents
{
    private const int MAX_LENGTH = 100;

    public static void Send(string eventName, Exception failure, string imageUrl = "", int retry = 0) =>
        EventsManager.Instance.SendEvent(new Dictionary<string, string>
        {
            ["table"] = "quality",
            ["event"] = eventName,
            ["error"] = failure.ToString().Cut(MAX_LENGTH),
            ["error_message"] = failure.Message.Cut(MAX_LENGTH),
            ["image_url"] = imageUrl,
            ["retry_number"] = retry.ToString(CultureInfo.InvariantCulture),
            ["retry_delay"] = "0"
        });
}
