namespace Kestrane.Ombrix;

/// <summary>A sign on an object in the world, which faces the camera. It stays hidden until it is shown again.</summary>
internal sealed class Sign : Component
{
    public const float SIZE = 100f;
    private const float WITH_NUMBER = 80f;
    private const int LONGEST_LINE = 3;

    /// <summary>The sign is drawn this much closer to the camera than its object.</summary>
    private const float GAP = 0.08f;

    /// <summary>Font sizes for the number below a picture, and for a text without one.</summary>
    private const float NUMBER = 38f, WORDS = 58f;

    [SceneData] internal Transform thing = null!;
    [SceneData] internal float height;

    /// <summary>The sign is built in this size instead of being scaled, so that it stays sharp.</summary>
    [SceneData] internal float size = 1f;

    private Rect? content;
    private Image? image;
    private Label? words;
    private PrizePanel? prizes;
    private Vector3 place;
    private bool isPlaced;

    public Picture? Picture
    {
        get => image!.Picture;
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

    public void Show(string text)
    {
        image?.Hide();
        Write(text, WORDS, Spot.Middle, 0f);
    }

    /// <summary>Several prizes are shown side by side, and smaller.</summary>
    public void Show(IReadOnlyDictionary<string, object?> prize)
    {
        Write("", WORDS, Spot.Middle, 0f);
        image?.Hide();
        prizes ??= AddPrizes();
        prizes.Render(prize).Forget("Showing a prize on a stage");
    }

    /// <summary>False when the sign's object no longer exists.</summary>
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

        // The sign is moved towards the camera until its lower half is above the ground.
        float steep = MathF.Max(-ahead.Y, 0.3f);
        float nearer = size / 2f * Transform.LocalScale.Y * MathF.Sqrt(1f - steep * steep) / steep + GAP;
        Transform.Position = ground + new Vector3(0f, height, 0f) - ahead * nearer;
        Transform.Rotation = view.Rotation;

        // Signs closer to the camera are drawn over those behind.
        Rect.Order = int.MaxValue / 2 - (int)(Vector3.Dot(ground - view.Position, ahead) * 100f);
        return true;
    }

    /// <summary>Keeps the sign below that height in the window: shrinks it if its top would reach higher, and hides it if its middle would.</summary>
    internal void StayBelow(float ceiling, Camera camera)
    {
        float middle = camera.ToWindow(Transform.Position).Y;
        float top = camera.ToWindow(Transform.ToWorld(new Vector3(0f, Rect.Size.Y / 2f, 0f))).Y;
        content!.SetScale(Math.Clamp((ceiling - middle) / MathF.Max(top - middle, 1f), 0f, 1f));
    }

    private PrizePanel AddPrizes()
    {
        // Numbers have a minimum size, so smaller signs are scaled as a whole.
        float made = MathF.Max(size, 1f);
        Rect place = content!.Area().Sized(made * SIZE * LONGEST_LINE, made * SIZE).At(Spot.Middle);
        PrizePanel panel = place.PrizesInLines(made * WITH_NUMBER, LONGEST_LINE, hasTooltips: false).At(Spot.Middle);
        panel.OnShown.Add(count => place.SetScale(size / made / MathF.Sqrt(Math.Clamp(count, 1, LONGEST_LINE))));
        return panel;
    }

    private void Write(string text, float letters, Spot spot, float y)
    {
        prizes?.CloseAllPrizes();
        content ??= this.Area().Fill();
        words ??= content.Text("", Look.BoardNumber);
        words.Text = text;
        words.Style = Look.BoardNumber with { Size = size * letters, OutlineWidth = size * Look.BoardNumber.OutlineWidth };
        words.At(spot, y: size * y);
    }
}
