namespace Kestrane.Ombrix;

/// <summary>Shows what a booster does, and how long it lasts.</summary>
public sealed class TimerPopup : PopUp
{
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal Label title = null!, explanation = null!;

    /// <summary>Explains why the booster has no effect at the moment.</summary>
    [SceneData] internal Label infoText = null!;

    /// <param name="data">The booster's values; empty when it is over.</param>
    /// <param name="others">Pictures of the things that the booster works on.</param>
    public Task Render(IReadOnlyDictionary<string, object?> data, bool isUseful, IEnumerable<Dictionary<string, object?>>? others = null)
    {
        (title.Text, explanation.Text) = (BoosterWords.Name(id, data), BoosterWords.Explain(id, data));
        if (isUseful && data.GetValueOrDefault("seconds_remaining") is int seconds)
        {
            countdown.WholeSeconds = (int)data["duration"]!;
            countdown.StartTimer(seconds);
        }
        else
            countdown.StopTimer(hideTimer: true);
        infoText.SceneObject.SetActive(!isUseful);
        return this.ShowPictures([.. data.GetValueOrDefault("dynamicImages") as List<Dictionary<string, object?>> ?? [], .. others ?? []]);
    }
}
