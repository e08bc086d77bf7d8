namespace Kestrane.Ombrix;

/// <summary>Moves the parts of a scene one step further, each with its own offset and duration.</summary>
public sealed class MoveElements : Component
{
    [SceneData] internal MoveSceneElement[] _elements = [];

    /// <summary>Completes when the last part has arrived.</summary>
    public async Task Move()
    {
        Tween[] steps = [.. _elements.Select(element => element.LerpVector(this))];
        foreach (Tween step in steps)
            await step;
    }

    public override void Update(float deltaTime)
    {
        foreach (MoveSceneElement element in _elements)
            element.Drift(deltaTime);
    }
}
