namespace Kestrane.Tarnhold;

/// <summary>Reports scenes, background and foreground, and failures.</summary>
public sealed partial class GameManager
{
    /// <summary>Reports the values of adverts when a new player has finished the tutorial.</summary>
    public void SendInitialAdsBids()
    {
        try
        {
            PreloadAdStatus status = Managers!.Features.Get<AdsManager>().GetPreloadAdStatus();
            if (status.LoadedBids == 0)
                SendEvent("SendFirstSessionAdsBids_failed", "No loaded bids");
            else
            {
                Send("ads", "initial_ads_bids", ("max_bid", status.MaxBid), ("avg_bid", status.AvgBid), ("total_bids", status.TotalBids),
                    ("loaded_bids", status.LoadedBids));
            }
        }
        catch (Exception failure)
        {
            SendEvent("SendInitialAdsBids_failed", failure.ToString());
        }
    }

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
        (string, object?)[] details =
        [
            ("steps_regenerated", steps),
            ("moves_refill_time", router.Exists() ? router.stepsTimer.GetTimer() : null),
            ("error", error),
            ("elapsed_time", elapsedTime == 0 ? null : elapsedTime),
            ("scene_id", string.IsNullOrWhiteSpace(sceneId) ? null : sceneId)
        ];

        if (isUrgent)
            SendNow(table, eventName, details);
        else
            Send(table, eventName, details);
    }
}
