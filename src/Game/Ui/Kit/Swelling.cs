namespace Kestrane.Ombrix;

/// <summary>Makes something larger for a while. It comes back to the size that it rests in, also when others change that meanwhile.</summary>
internal sealed class Swelling : Component
{
    private Vector3 rest, shown = new(float.NaN);

    /// <summary>As a share of its size.</summary>
    public float Beat
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public float Breath
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    private void Show()
    {
        if (Transform.LocalScale != shown)
            rest = Transform.LocalScale;
        Transform.LocalScale = shown = rest * ((1f + Beat) * (1f + Breath));
    }
}
