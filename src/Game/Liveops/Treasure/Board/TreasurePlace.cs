namespace Kestrane.Ombrix;

/// <summary>A place on the board where the player can dig.</summary>
internal sealed class TreasurePlace : Component
{
    private const float POP_SECONDS = 0.32f, SINK_SECONDS = 0.22f;

    [SceneData] internal MeshView cover = null!, hole = null!;
    [SceneData] internal Button button = null!;

    public bool IsOpen => hole.SceneObject.IsActive;

    /// <summary>Less than 1 when there are many places.</summary>
    public float Size
    {
        get;
        set
        {
            field = value;
            this.SetScale(value);
        }
    } = 1f;

    public void Open()
    {
        cover.Hide();
        hole.Show();
    }

    /// <summary>Shrinks the cover with each stroke.</summary>
    public void Take(float left)
    {
        if (left <= 0f)
            Open();
        else
            cover.Transform.LocalScale = new Vector3(1f + 0.12f * (1f - left), left, 1f + 0.12f * (1f - left));
    }

    public async Task Sink(float after)
    {
        await Clock.GameDelay(after, UntilDestroyed);
        await Transform.ScaleTo(0f, SINK_SECONDS, Curve.InQuad);
    }

    /// <summary>Restores the untouched place.</summary>
    public void Close()
    {
        hole.Hide();
        cover.Show();
        cover.SetScale(1f);
    }

    public async Task Rise(float after)
    {
        this.SetScale(0f);
        Close();
        await Clock.GameDelay(after, UntilDestroyed);
        await Transform.ScaleTo(Size, POP_SECONDS, Curve.OutBack);
    }
}
