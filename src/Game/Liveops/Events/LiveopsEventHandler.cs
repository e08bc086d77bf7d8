namespace Kestrane.Tarnhold;

public class LiveopsEventHandler
{
    public static void SendErrorEvent(string eventName, string liveopsId, string errorMessage) =>
        Send("error", eventName, ("liveops_id", liveopsId), ("error_message", errorMessage));
}
