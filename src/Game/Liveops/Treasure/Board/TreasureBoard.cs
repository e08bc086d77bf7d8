namespace Kestrane.Ombrix;

/// <summary>The field with its places, one of which hides a treasure, and the fields of further levels below.</summary>
internal sealed class TreasureBoard : Component
{
    private const float AIM_SECONDS = 0.14f, STROKE_SECONDS = 0.11f;
    private const float FIND_SECONDS = 0.35f;
    private const float UNROLL_SECONDS = 0.7f;
    private const float LATER = 0.04f;
    private const float SECONDS_TO_SEE = 0.6f, SECONDS_TO_REGRET = 0.7f;

    /// <summary>The height of the chain of levels, from the screen's upper edge.</summary>
    private const float CHAIN = 345f;

    /// <summary>The height of the field above the ground, to avoid flickering.</summary>
    private const float GROUND = 0.06f;

    /// <summary>The area for the places when there aren't nine, and their size then.</summary>
    private const float HALF_WIDTH = 2.75f, HALF_DEPTH = 3.6f, ROOMY = 1.85f;

    /// <summary>The positions of nine places: irregular, but far enough apart for a thumb.</summary>
    private static readonly Vector2[] strewn =
    [
        new(-1.95f, 2.55f), new(0.15f, 2.85f), new(2.05f, 2.4f),
        new(-2.05f, 0.15f), new(-0.05f, 0.45f), new(1.95f, -0.1f),
        new(-1.85f, -2.45f), new(0.2f, -2.05f), new(2f, -2.6f),
    ];

    /// <summary>Factors that mirror the positions, for four different arrangements.</summary>
    private static readonly Vector2[] arrangements = [new(1f, 1f), new(-1f, 1f), new(1f, -1f), new(-1f, -1f)];

    public static int ARRANGEMENTS => arrangements.Length;

    [SceneData] internal TreasureLook look = null!;
    [SceneData] internal StageView view = null!;
    [SceneData] internal List<TreasurePlace> places = [];
    [SceneData] internal MeshView field = null!, sheet = null!, roll = null!;

    /// <summary>The server's pictures for the ground, for the surroundings, and for the way down.</summary>
    [SceneData] internal MeshView ground = null!, around = null!, carpet = null!;
    [SceneData] internal Rect toolPlace = null!, light = null!;
    [SceneData] internal Image tool = null!;
    [SceneData] internal Transform find = null!, snail = null!, snailHead = null!;
    [SceneData] internal SoundSource knock = null!, finding = null!, nothing = null!, way = null!;

    /// <summary>Raised with the index of the place that was pressed.</summary>
    public readonly SceneEvent<int> OnPick = new();

    /// <summary>The same, for a place that takes no presses now.</summary>
    public readonly SceneEvent<int> OnEarlyPick = new();

    private Figure player = null!;
    private Speech? doubt;
    private int snails;

    /// <param name="model">The animal that digs.</param>
    public async Task Open(string model) =>
        player = await this.InviteModel(model, new Vector3(2.15f, 0f, -5.75f), new Vector3(-24f, 196f, 0f), 1.1f);

    /// <param name="background">The colour of the sea and the distance.</param>
    /// <param name="surroundings">The picture of the ground around the field.</param>
    /// <param name="way">The picture of the field that unrolls on the way down.</param>
    public void Dress(Color? background, Picture? surroundings, Picture? way)
    {
        if (background is { } color)
            view.Paint(look.Sky with { Sea = color, Shallows = color.Lighter(0.2f), Haze = color });
        Show(around, surroundings);
        Show(carpet, way);
    }

    /// <summary>Shows a level as the player left it.</summary>
    public void Render(TreasureField next, IEnumerable<int> open)
    {
        field.Material.Color = GroundOf(next.Level);
        Show(ground, next.Ground);
        Arrange(next);
        foreach (int place in open)
            places[place].Open();
    }

    private static void Show(MeshView sheet, Picture? picture)
    {
        sheet.Material.Texture = picture;
        sheet.SceneObject.SetActive(picture != null);
    }

    /// <summary>Arranges that many places in rows that fill the field.</summary>
    private static (Vector2[] Places, float Size) Strew(int count)
    {
        if (count == strewn.Length)
            return (strewn, 1f);

        int columns = Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(count * 0.8f))), rows = (count + columns - 1) / columns;
        Vector2 step = new(HALF_WIDTH * 2f / columns, HALF_DEPTH * 2f / rows);
        return ([.. Enumerable.Range(0, count).Select(i =>
        {
            (int row, int column) = Math.DivRem(i, columns);
            int inRow = Math.Min(columns, count - row * columns);
            return new Vector2((column - (inRow - 1) / 2f) * step.X, ((rows - 1) / 2f - row) * step.Y);
        })], MathF.Min(1f, MathF.Min(step.X, step.Y) / ROOMY));
    }

    private void Arrange(TreasureField next)
    {
        while (places.Count > next.Places)
        {
            places[^1].SceneObject.Destroy();
            places.RemoveAt(places.Count - 1);
        }

        while (places.Count < next.Places)
        {
            int index = places.Count;
            TreasurePlace place = this.Add(new TreasurePlaceLayout(look, index));
            place.button.OnClick.Add(() => OnPick.Raise(index));
            place.button.OnRefusedClick.Add(() => OnEarlyPick.Raise(index));
            place.button.IsInteractable = false;
            places.Add(place);
        }

        (Vector2[] spots, float size) = Strew(next.Places);
        for (int i = 0; i < places.Count; i++)
        {
            Vector2 place = spots[i] * arrangements[next.Arrangement];
            places[i].Transform.LocalPosition = new Vector3(place.X, GROUND, place.Y);
            places[i].Size = size;
        }
    }

    /// <summary>Locks or unlocks the places. Open ones stay locked.</summary>
    public void SetInteractable(bool isInteractable) => places.ForEach(place => place.button.IsInteractable = isInteractable && !place.IsOpen);

    /// <summary>Plays the strokes of the tool. Ends when the place is open.</summary>
    public async Task Dig(TreasurePlace place)
    {
        PutBefore(toolPlace, place, 1.8f);
        toolPlace.Show();
        await Swing(0f, 1f, AIM_SECONDS);
        for (int stroke = 1; stroke <= look.Strokes; stroke++)
        {
            await Swing(1f, 0f, STROKE_SECONDS / 2f);
            knock.Note = stroke;
            knock.Play();
            place.Burst(look.Crumbs, 1.3f);
            place.Take(1f - (float)stroke / look.Strokes);
            view.camera.Feel().Shake(0.12f);
            if (stroke < look.Strokes)
                await Swing(0f, 1f, STROKE_SECONDS / 2f);
        }

        toolPlace.Hide();
    }

    /// <summary>Lets the prize rise out of the hole, with light behind it.</summary>
    public async Task<Component> Reveal(TreasurePlace place, IReadOnlyDictionary<string, object?> prize)
    {
        PutBefore(light, place, 1f);
        light.Show();
        find.SceneObject.Destroy();
        find = this.Add<Transform>("Find");
        find.Position = place.Transform.Position;
        find.PrizeSign(prize, height: 0.5f, size: 2.3f);
        finding.Play();
        player.Cheer();
        Vector3 start = find.LocalPosition;
        await light.Animate(FIND_SECONDS, t =>
        {
            light.SetScale(0.01f * t);
            find.LocalPosition = start + new Vector3(0f, 0.7f * t, 0f);
        }, Curve.OutBack);
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
        return find;
    }

    /// <summary>Hides the prize when it flies to the player's winnings.</summary>
    public void Collect()
    {
        light.Hide();
        find.Hide();
    }

    /// <summary>Ends the animal's joy. Its pose afterwards would hide the face under the helmet, as the camera looks down on it.</summary>
    public void CalmDown() => player.StandStill();

    /// <summary>
    /// Lets the snail look out of the empty hole, even if it hasn't left the last one yet. Its speech bubble stays below the chain of levels.
    /// </summary>
    public async Task RevealNothing(TreasurePlace place)
    {
        int number = ++snails;
        doubt?.End();
        snail.Position = place.Transform.Position + new Vector3(0f, 0.04f, -0.42f);
        snail.Show();
        snail.SetScale(0f);
        await snail.ScaleTo(1.25f, FIND_SECONDS, Curve.OutBack);
        await snailHead.TurnTo(new Vector3(0f, 0f, -16f), 0.3f, Curve.OutBack);
        if (number != snails || !this.Exists())
            return;

        nothing.Play();
        doubt = snail.Says("Hm?", height: 0.5f, CHAIN);
        await Clock.GameDelay(SECONDS_TO_REGRET, UntilDestroyed);
        if (number != snails)
            return;

        doubt.End();
        snail.Hide();
    }

    /// <summary>Lets everything sink, and unrolls the next field over this one.</summary>
    public async Task GoDown(TreasureField next)
    {
        Collect();
        snail.Hide();
        Task sinking = Task.WhenAll(places.Select((place, index) => place.Sink(LATER * index)));
        await Clock.GameDelay(3f * LATER, UntilDestroyed);

        Color color = GroundOf(next.Level);
        way.Play();
        (sheet.Material.Color, roll.Material.Color) = (color, color.Lighter(0.12f));
        sheet.Show();
        roll.Show();
        await this.Animate(UNROLL_SECONDS, Unroll, Curve.InSine);
        await sinking;

        field.Material.Color = color;
        Show(ground, next.Ground);
        sheet.Hide();
        roll.Hide();
        Arrange(next);
        await Task.WhenAll(places.Select((place, index) => place.Rise(LATER * index)));
    }

    private Color GroundOf(int level) => look.Grounds[level % look.Grounds.Count];

    /// <summary>Unrolls the field from the far edge to the near one. The roll gets thinner on the way.</summary>
    private void Unroll(float share)
    {
        float far = TreasureForms.DEPTH / 2f, radius = float.Lerp(1f, 0.3f, share);
        sheet.Transform.LocalScale = new Vector3(1f, 1f, MathF.Max(0.01f, TreasureForms.DEPTH * share));
        roll.Transform.LocalScale = new Vector3(1f, radius, radius);
        roll.Transform.LocalPosition = new Vector3(0f, 0.06f + radius / 2f, far - TreasureForms.DEPTH * share);
        roll.Transform.LocalAngles = new Vector3(-share * 900f, 0f, 0f);
    }

    /// <param name="from">The tool's distance: 0 touches the place, 1 is as far back as it goes.</param>
    private Tween Swing(float from, float to, float seconds) => tool.Animate(seconds, t =>
    {
        float back = float.Lerp(from, to, t);
        Vector2 way = look.Grip - look.Blade;
        tool.Transform.LocalAngles = new Vector3(0f, 0f, -look.Stroke.X * back);
        tool.Rect.AnchoredPosition = (way + Vector2.Normalize(way) * look.Stroke.Y * back) * tool.Rect.Size.X;
    }, Curve.InQuad);

    /// <summary>Puts a canvas nearer to the camera than the place, so that neighbouring places don't hide it.</summary>
    private void PutBefore(Rect canvas, TreasurePlace place, float metres) =>
        canvas.Position = place.Transform.Position - Vector3.Transform(Vector3.UnitZ, view.camera.Transform.Rotation) * metres;
}
