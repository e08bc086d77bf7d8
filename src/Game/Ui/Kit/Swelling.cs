namespace Kestrane.Ombrix;

/// <summary>Enlarges an element for a while. It returns to its normal size, even if that is changed meanwhile.</summary>
internal sealed class Swelling : Component
{
    private Vector3 rest, shown = new(float.NaN);

    /// <summary>A share of the element's size.</summary>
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
