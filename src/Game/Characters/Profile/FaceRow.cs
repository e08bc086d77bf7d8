namespace Kestrane.Ombrix;

/// <summary>A sliding row of faces, in which the one in the middle is the largest.</summary>
internal sealed class FaceRow : Component
{
    private const float SMALLEST = 0.5f;

    /// <summary>The distance between two faces.</summary>
    [SceneData] internal float distance;
    [SceneData] internal Card[] faces = [];

    public override void LateUpdate(float deltaTime)
    {
        foreach (Card face in faces)
        {
            float away = MathF.Abs(Rect.AnchoredPosition.X + face.Rect.AnchoredPosition.X) / distance;
            face.SetScale(float.Lerp(1f, SMALLEST, MathF.Min(1f, away)));
        }
    }
}
