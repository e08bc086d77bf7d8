namespace Kestrane.Ombrix;

/// <summary>Tells something that holds only until the event is over.</summary>
public sealed class TimedNote : PopUp
{
    [SceneData] internal Timer countdown = null!;

    public override void Created()
    {
        base.Created();
        countdown.OnTimerFinish.Add(Close);
    }
}
