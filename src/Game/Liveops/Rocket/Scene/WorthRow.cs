namespace Kestrane.Ombrix;

/// <summary>The value of rockets: the amounts of all currencies side by side, each with its picture.</summary>
internal sealed class WorthRow : Component
{
    [SceneData] internal TextStyle style = null!;
    [SceneData] internal float pictureSize;

    /// <summary>Amounts with more digits are shortened.</summary>
    [SceneData] internal int digits;

    /// <summary>A wider row is shrunk to this.</summary>
    [SceneData] internal float widest;

    private readonly Dictionary<string, (Image Picture, Label Amount, double Shown)> parts = [];

    public void Render(IReadOnlyDictionary<string, long> worth) => CountTo(worth)(1f);

    /// <summary>Returns an action that counts to the new values. It takes the share of the way, from 0 to 1.</summary>
    public Action<float> CountTo(IReadOnlyDictionary<string, long> worth)
    {
        Dictionary<string, double> before = worth.Keys.ToDictionary(code => code, code => parts.GetValueOrDefault(code).Shown);
        return share =>
        {
            foreach ((string code, long amount) in worth)
                ShowAmount(code, before[code] + (amount - before[code]) * share);
            this.SetScale(MathF.Min(1f, widest / MathF.Max(1f, Rect.Size.X)));
        };
    }

    public void StartAnew()
    {
        foreach (string code in parts.Keys.ToArray())
            ShowAmount(code, 0.0);
        Paint(Color.White, Color.White);
    }

    public void Paint(Color amounts, Color pictures)
    {
        foreach ((Image picture, Label amount, _) in parts.Values)
            (picture.Color, amount.Style) = (pictures, amount.Style with { Color = amounts });
    }

    private void ShowAmount(string code, double shown)
    {
        if (!parts.TryGetValue(code, out (Image Picture, Label Amount, double) part))
        {
            part = (this.Image(code).Sized(pictureSize, pictureSize), this.Text("", style), 0.0);
            part.Picture.IgnoresPresses = true;
        }

        part.Amount.Text = Conversion.FormatNumber(shown, NumberFormat.Billion, digits);
        parts[code] = (part.Picture, part.Amount, shown);
    }
}
