using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A plain card, for tests and pages with views that show cards.</summary>
internal sealed class SampleCard : Component, IPackCard
{
    [SceneData] internal Component face = null!, back = null!;
    [SceneData] internal int rarity;

    public int Rarity => rarity;
    public bool IsOpen => face.SceneObject.IsActive;

    public void LayFaceDown() => Lay(isFaceDown: true);

    public async Task TurnOver(float seconds) => await this.Animate(seconds, t =>
    {
        Lay(isFaceDown: t < 0.5f);
        Transform.LocalScale = new Vector3(MathF.Max(MathF.Abs(MathF.Cos(t * MathF.PI)), 0.02f), 1f, 1f);
    });

    private void Lay(bool isFaceDown)
    {
        face.SceneObject.SetActive(!isFaceDown);
        back.SceneObject.SetActive(isFaceDown);
    }
}

internal sealed class SampleCardLayout(string picture, int rarity) : CanvasLayout<SampleCard>
{
    protected override void Build(Rect root, SampleCard card)
    {
        root.Sized(CardLayout.WIDTH, CardLayout.HEIGHT);
        card.rarity = rarity;
        card.face = root.Image($"cardFrame{rarity}").Fill();
        card.face.Image(picture).Sized(196f, 196f).At(Spot.Top, y: 44f);
        Rect stars = card.face.Row(gap: -4f).At(Spot.Top, y: 266f);
        for (int i = 0; i < rarity; i++)
            stars.Image("star").Sized(44f, 44f);
        card.back = root.Image("cardFrame3").Fill();
        card.back.Image("sprout").Sized(150f, 150f).At(Spot.Middle, y: 36f);
    }
}
