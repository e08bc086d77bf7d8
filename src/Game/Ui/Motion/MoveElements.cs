namespace Kestrane.Ombrix;

/// <summary>Moves a scene on, step by step: each of its things by its own way and in its own time.</summary>
public sealed class MoveElements : Component
{
    [SceneData] internal MoveSceneElement[] _elements = [];

    /// <summary>Done when the last one has arrived.</summary>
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
