namespace Kestrane.Ombrix;

/// <summary>A boat with its captain's face on the sail.</summary>
internal sealed class RaceBoat : Component
{
    private const int MAX_DIGITS = 4;

    [SceneData] internal Card face = null!;
    [SceneData] internal Label score = null!, name = null!;
    [SceneData] internal Transform body = null!;

    /// <summary>Raised with the player whose face was tapped.</summary>
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    private RankedPlayer? captain;

    /// <summary>An offset, so that the boats don't rock in step.</summary>
    private float ahead;

    public void Render(RankedPlayer captain)
    {
        this.captain = captain;
        face.ShowFace(captain.Avatar);
        name.Text = captain.IsOwn ? "" : Label.Escape(captain.Name);
        string points = Conversion.FormatNumber(captain.Score, NumberFormat.Billion, MAX_DIGITS);
        score.Text = captain.IsOwn ? $"You {points}" : points;
        score.Style = score.Style with { Color = captain.IsOwn ? Look.Gold : Color.White };
        ahead = captain.Score;
    }

    public void TellCaptain()
    {
        if (captain != null)
            OnAvatarTapped.Raise(AvatarTap.Describe(face, captain.Name, captain.Avatar, unknown: null));
    }

    public override void Update(float deltaTime)
    {
        float time = (float)Clock.GameTime + ahead;
        body.LocalAngles = new Vector3(2.5f * MathF.Sin(time * 2.3f), 3f * MathF.Sin(time * 0.9f), 5f * MathF.Sin(time * 1.7f));
    }
}
