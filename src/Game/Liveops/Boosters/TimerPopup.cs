namespace Kestrane.Ombrix;

/// <summary>Tells what a booster does, and for how long.</summary>
public sealed class TimerPopup : PopUp
{
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal Label title = null!, explanation = null!;

    /// <summary>Says why nothing comes of it now.</summary>
    [SceneData] internal Label infoText = null!;

    /// <param name="data">The booster; empty when it is over.</param>
    /// <param name="others">Pictures of what it works on.</param>
    public Task Render(IReadOnlyDictionary<string, object?> data, bool isUseful, IEnumerable<Dictionary<string, object?>>? others = null)
    {
        (title.Text, explanation.Text) = (BoosterWords.Name(id, data), BoosterWords.Explain(id, data));
        if (isUseful && data.GetValueOrDefault("seconds_remaining") is int seconds)
            countdown.StartTimer(seconds);
        else
            countdown.StopTimer(hideTimer: true);
        infoText.SceneObject.SetActive(!isUseful);
        return this.ShowPictures([.. data.GetValueOrDefault("dynamicImages") as List<Dictionary<string, object?>> ?? [], .. others ?? []]);
    }
}
