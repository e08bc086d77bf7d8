using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Shows the server's name, except on the production server.</summary>
public sealed class ServerNameDrawer : Component
{
    private const float SECONDS_IN_FRONT = 20f;

    public override void Started()
    {
        base.Started();
        SceneObject.SurviveSceneLoads();
        if (Host.Scenes.Find<GameManager>() is not { gameConfig: { } config } || SceneObject.Get<Label>() is not { } text)
            Host.Report("Game Manager not found");
        else if (!config.IsProduction)
            text.Text = config.host.ToString();
    }

    /// <summary>Keeps an object in front of others that are added during the start.</summary>
    public IEnumerator<Wait> SetAsLastSibling(Transform parent)
    {
        double deadline = Clock.RealTime + SECONDS_IN_FRONT;
        yield return Wait.Frame;
        while (Clock.RealTime <= deadline)
        {
            parent.SiblingIndex = int.MaxValue;
            yield return Wait.Frame;
        }
    }
}
