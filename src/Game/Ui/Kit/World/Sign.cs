namespace Kestrane.Ombrix;

/// <summary>Lies on something in the world and looks at the camera. Hidden, it stays so until it is shown.</summary>
internal sealed class Sign : Component
{
    public const float SIZE = 100f;
    private const float WITH_NUMBER = 80f;
    private const int LONGEST_LINE = 3;

    /// <summary>Nearer to the camera than what it lies on.</summary>
    private const float GAP = 0.08f;

    /// <summary>The number lies over the picture's foot; words stand alone.</summary>
    private const float NUMBER = 38f, WORDS = 58f;

    [SceneData] internal Transform thing = null!;
    [SceneData] internal float height;

    /// <summary>Everything is made so large, not only drawn larger: it stays sharp.</summary>
    [SceneData] internal float size = 1f;

    private Rect? content;
    private Image? image;
    private Label? words;
    private Vector3 place;
    private bool isPlaced;

    /// <summary>In place of the one that it shows.</summary>
    public Picture? Picture
    {
        set => image!.Picture = value;
    }

    public void Show(string picture, long amount)
    {
        Write(amount > 0 ? Conversion.FormatNumber(amount) : "", NUMBER, Spot.Bottom, -2f);
        image ??= content!.Image(picture);
        image.Show();
        image.Picture = Host.Assets.GetPicture(picture);
        float side = size * (amount > 0 ? WITH_NUMBER : SIZE);
        image.Sized(side, side).At(amount > 0 ? Spot.Top : Spot.Middle).Transform.SiblingIndex = 0;
    }

    /// <summary>Words in place of a picture.</summary>
    public void Show(string text)
    {
        image?.Hide();
        Write(text, WORDS, Spot.Middle, 0f);
    }

    /// <summary>Several lie side by side, and are smaller.</summary>
    public void Show(IReadOnlyDictionary<string, object?> prize)
    {
        content ??= this.Area().Fill();

        // Numbers keep their size, so what is small is drawn smaller as a whole.
        float made = MathF.Max(size, 1f);
        Rect place = content.Area().Sized(made * SIZE * LONGEST_LINE, made * SIZE).At(Spot.Middle);
        PrizePanel panel = place.PrizesInLines(made * WITH_NUMBER, LONGEST_LINE, hasTooltips: false).At(Spot.Middle);
        panel.OnShown.Add(count => place.SetScale(size / made / MathF.Sqrt(Math.Clamp(count, 1, LONGEST_LINE))));
        panel.Render(prize).Forget("Showing a prize on a stage");
    }

    /// <summary>False when there is nothing left to lie on.</summary>
    internal bool Follow(Transform view, bool hasViewMoved)
    {
        if (!thing.Exists())
            return false;

        content!.SceneObject.SetActive(thing.SceneObject.IsActiveInScene);
        Vector3 ground = thing.Position;
        bool isSeen = SceneObject.IsActive && content.SceneObject.IsActive;
        if (!isSeen || (isPlaced && ground == place && !hasViewMoved))
        {
            isPlaced &= isSeen;
            return true;
        }

        (place, isPlaced) = (ground, true);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, view.Rotation);

        // So near to the camera that its lower half is over the ground.
        float steep = MathF.Max(-ahead.Y, 0.3f);
        float nearer = size / 2f * Transform.LocalScale.Y * MathF.Sqrt(1f - steep * steep) / steep + GAP;
        Transform.Position = ground + new Vector3(0f, height, 0f) - ahead * nearer;
        Transform.Rotation = view.Rotation;

        // The nearer ones lie over those behind them.
        Rect.Order = int.MaxValue / 2 - (int)(Vector3.Dot(ground - view.Position, ahead) * 100f);
        return true;
    }

    private void Write(string text, float letters, Spot spot, float y)
    {
        content ??= this.Area().Fill();
        words ??= content.Text("", Look.BoardNumber);
        words.Text = text;
        words.Style = Look.BoardNumber with { Size = size * letters, OutlineWidth = size * Look.BoardNumber.OutlineWidth };
        words.At(spot, y: size * y);
    }
}
