namespace Kestrane.Ombrix;

public sealed class RateUsStars : Interactable
{
    [SceneData] internal Component activeStar = null!;

    public bool IsSelected
    {
        get => activeStar.SceneObject.IsActive;
        set
        {
            if (value)
                activeStar.PopIn();
            else
                activeStar.Hide();
        }
    }
}
