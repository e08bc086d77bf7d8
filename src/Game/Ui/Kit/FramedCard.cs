namespace Kestrane.Ombrix;

/// <summary>A card of a collection. Its frame shows the rarity; a missing card is shown as a shadow.</summary>
public sealed class FramedCard : Interactable, IPackCard
{
    public const string NEW = "New";
    public const int RAREST = 5;
    private const float LIFT = 0.14f;
    private const float TILT = 5f;
    private const float SHINE_SECONDS = 0.35f;

    private static readonly Color dim = new(255, 255, 255, 150);

    [SceneData] internal Rect front = null!, back = null!, shine = null!;
    [SceneData] internal Image frame = null!, picture = null!;
    [SceneData] internal Label name = null!, count = null!, newsText = null!;
    [SceneData] internal List<Image> stars = [];
    [SceneData] internal Component several = null!, isNew = null!;

    /// <summary>Animates only the rarest cards.</summary>
    [SceneData] internal RandomAnimationIntervals gleaming = null!;
    [SceneData] internal TextStyle nameStyle = null!;

    private CardFace? shown;

    public int Rarity => shown?.Rarity ?? 1;

    public bool IsFaceDown { get; private set; }
    private bool Shines => shown is { Rarity: RAREST, Count: > 0 } && !IsFaceDown;

    public void Render(CardFace card)
    {
        shown = card;
        bool isOwned = card.Count > 0;
        frame.Picture = Host.Assets.GetPicture(isOwned ? $"cardFrame{card.Rarity}" : "cardSlot");
        name.Text = card.Name;
        name.Style = isOwned ? nameStyle : nameStyle with { Color = dim, OutlineWidth = 0f };
        picture.Picture = card.Picture;
        stars.ShowFirst(card.Rarity);
        foreach (Image part in stars.Append(picture))
        {
            part.Color = Color.White;
            if (!isOwned)
                part.Unknown();
        }

        count.Text = $"+{card.Count - 1}";
        several.SceneObject.SetActive(card.Count > 1 && !card.IsNew);
        newsText.Text = NEW;
        isNew.SceneObject.SetActive(card.IsNew);
        SetShining(Shines);
    }

    public void LayFaceDown() => Lay(isFaceDown: true);

    /// <summary>Turns the card over. The rarest cards shine when they are revealed.</summary>
    public async Task TurnOver(float seconds)
    {
        bool willBeFaceDown = !IsFaceDown;
        SetShining(false);
        await this.Animate(seconds, t =>
        {
            if (t >= 0.5f && IsFaceDown != willBeFaceDown)
                Lay(willBeFaceDown, canShine: false);
            Pose(t);
        });
        if (!this.Exists() || !Shines)
            return;

        SetShining(true);
        await shine.Animate(SHINE_SECONDS, shine.SetScale, Curve.OutBack);
    }

    private void Lay(bool isFaceDown, bool canShine = true)
    {
        IsFaceDown = isFaceDown;
        front.SceneObject.SetActive(!isFaceDown);
        back.SceneObject.SetActive(isFaceDown);
        SetShining(canShine && Shines);
    }

    private void SetShining(bool isShining)
    {
        shine.SceneObject.SetActive(isShining);
        gleaming.IsEnabled = isShining;
    }

    /// <summary>The card grows while it turns, and darkens when seen from the side.</summary>
    private void Pose(float t)
    {
        (float sin, float cos) = MathF.SinCos(t * MathF.PI);
        float near = 1f + LIFT * sin, width = MathF.Abs(cos);
        Transform.LocalScale = new Vector3(near * MathF.Max(width, 0.02f), near, 1f);
        Transform.LocalAngles = new Vector3(0f, 0f, TILT * sin);
        Color light = Color.Lerp(Color.Gray, Color.White, width);
        (frame.Color, back.SceneObject.Get<Image>()!.Color) = (light, light);
    }
}
