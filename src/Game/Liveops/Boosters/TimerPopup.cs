namespace Kestrane.Ombrix;

/// <summary>Tells what a booster does, and for how long.</summary>
public sealed class TimerPopup : PopUp
{
    [SceneData] internal Timer countdown = null!;

    /// <summary>Says why nothing comes of it now.</summary>
    [SceneData] internal Label infoText = null!;

    /// <param name="data">The booster; empty when it is over.</param>
    public void Render(IReadOnlyDictionary<string, object?> data, bool isUseful)
    {
        if (isUseful && data.GetValueOrDefault("seconds_remaining") is int seconds)
            countdown.StartTimer(seconds);
        else
            countdown.StopTimer(hideTimer: true);
        infoText.SceneObject.SetActive(!isUseful);
    }
}
