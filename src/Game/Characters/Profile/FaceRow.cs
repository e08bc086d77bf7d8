namespace Kestrane.Ombrix;

/// <summary>Of faces in a row that slides, the one in the middle is the largest.</summary>
internal sealed class FaceRow : Component
{
    private const float SMALLEST = 0.5f;

    /// <summary>From one face to the next.</summary>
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
