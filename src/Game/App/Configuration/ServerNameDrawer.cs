using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Says where the game is connected to, unless that is where players play.</summary>
public sealed class ServerNameDrawer : Component
{
    public override void Started()
    {
        base.Started();
        SceneObject.SurviveSceneLoads();
        if (Host.Scenes.Find<GameManager>() is { gameConfig: { IsProduction: false } config } && SceneObject.Get<Label>() is { } text)
            text.Text = config.host.ToString();
    }
}
