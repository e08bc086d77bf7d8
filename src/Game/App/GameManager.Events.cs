using System.Globalization;
using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>What the game reports of its own frame: scenes, background and foreground, failures.</summary>
public sealed partial class GameManager
{
    /// <param name="elapsedTime">Milliseconds; 0 for none.</param>
    public void SendEvent(string eventName, string? error = null, int steps = 0, string? sceneId = null, double elapsedTime = 0)
    {
        (string table, bool isUrgent) = eventName switch
        {
            "StartLoading_exception" or "button_pressed_not_interactable" => ("error", true),
            "app_exit_for_bg" => ("login", true),
            "scene_loading_failed" or "scene_loading_completed" or "scene_loading_timeout" or "app_load_from_bg" => ("login", false),
            _ => ("quality", false)
        };
        var payload = new Dictionary<string, string>
        {
            ["table"] = table,
            ["event"] = eventName,
            ["steps_regenerated"] = steps.ToString(CultureInfo.InvariantCulture)
        };

        if (router.Exists())
            payload["moves_refill_time"] = router.stepsTimer.GetTimer().ToString(CultureInfo.InvariantCulture);
        if (error != null)
            payload["error"] = error;
        if (elapsedTime != 0)
            payload["elapsed_time"] = elapsedTime.ToString(CultureInfo.InvariantCulture);
        if (!string.IsNullOrWhiteSpace(sceneId))
            payload["scene_id"] = sceneId;

        if (isUrgent)
            EventsManager.Instance.SendEventNow(payload);
        else
            EventsManager.Instance.SendEvent(payload);
    }
}
