namespace Kestrane.Ombrix;

public sealed class DiceMilestoneView : Component
{
    [SceneData] internal Label text = null!;

    public readonly SceneEvent OnIdle = new(), OnActive = new(), OnCompleted = new();

    public void UpdateState(string missionTitle, DiceMilestoneState state)
    {
        text.Text = missionTitle;
        (state switch
        {
            DiceMilestoneState.Completed => OnCompleted,
            DiceMilestoneState.Active => OnActive,
            _ => OnIdle
        }).Raise();
    }
}
