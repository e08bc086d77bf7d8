namespace Kestrane.Ombrix;

/// <summary>Updates the positions of all signs on a stage.</summary>
internal sealed class SignCanvas : Component
{
    [SceneData] internal Rect root = null!;
    [SceneData] internal StageView stage = null!;
    [SceneData] internal List<Sign> signs = [];

    private Vector3 eye;
    private Quaternion direction;

    public override void LateUpdate(float deltaTime)
    {
        Transform view = stage.camera.Transform;
        bool hasViewMoved = view.Position != eye || view.Rotation != direction;
        (eye, direction) = (view.Position, view.Rotation);
        for (int i = signs.Count - 1; i >= 0; i--)
            if (!signs[i].Follow(view, hasViewMoved))
            {
                signs[i].SceneObject.Destroy();
                signs.RemoveAt(i);
            }
            else if (stage.ceiling.Exists())
                signs[i].StayBelow(stage.ceiling.WindowPoint.Y, stage.camera);
    }
}
