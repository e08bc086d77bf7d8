namespace Kestrane.Ombrix;

/// <summary>Updates the positions of all signs on a stage.</summary>
internal sealed class SignCanvas : Component
{
    [SceneData] internal Rect root = null!;
    [SceneData] internal Transform view = null!;
    [SceneData] internal List<Sign> signs = [];

    private Vector3 eye;
    private Quaternion direction;

    public override void LateUpdate(float deltaTime)
    {
        bool hasViewMoved = view.Position != eye || view.Rotation != direction;
        (eye, direction) = (view.Position, view.Rotation);
        for (int i = signs.Count - 1; i >= 0; i--)
            if (!signs[i].Follow(view, hasViewMoved))
            {
                signs[i].SceneObject.Destroy();
                signs.RemoveAt(i);
            }
    }
}
