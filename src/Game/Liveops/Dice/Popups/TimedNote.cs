namespace Kestrane.Ombrix;

/// <summary>A note that closes when the event is over.</summary>
public sealed class TimedNote : PopUp
{
    [SceneData] internal Timer countdown = null!;

    public override void Created()
    {
        base.Created();
        countdown.OnTimerFinish.Add(Close);
    }
}
