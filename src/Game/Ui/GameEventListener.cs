namespace Kestrane.Ombrix;

/// <summary>Follows the named <see cref="GameEvent"/> while the object exists.</summary>
public sealed class GameEventListener : Component
{
    [SceneData] internal string _eventAssetReference = "";

    public readonly SceneEvent<Transform> response = new();

    private GameEvent? _event;

    public override void Created()
    {
        base.Created();
        Follow().Forget("Following an event of the scene");
    }

    public override void Destroyed()
    {
        base.Destroyed();
        _event?.UnregisterListener(this);
        _event = null;
    }

    public void OnTransformEventRaised(Transform transform) => response.Raise(transform);

    private async Task Follow()
    {
        GameEvent? found = await Host.Assets.Load<GameEvent>(_eventAssetReference);
        if (!this.Exists())
            return;

        _event = found;
        _event?.RegisterListener(this);
    }
}
