namespace Kestrane.Ombrix;

/// <summary>Some places, one of which hides something; and other fields below.</summary>
internal sealed class TreasureBoard : Component
{
    private const float AIM_SECONDS = 0.14f, STROKE_SECONDS = 0.11f;
    private const float FIND_SECONDS = 0.35f;
    private const float UNROLL_SECONDS = 0.7f;
    private const float LATER = 0.04f;
    private const float SECONDS_TO_SEE = 0.6f, SECONDS_TO_REGRET = 0.7f;

    /// <summary>From the screen's upper edge to below the chain of levels.</summary>
    private const float CHAIN = 345f;

    /// <summary>Above the ground, so that nothing flickers.</summary>
    private const float GROUND = 0.06f;

    /// <summary>Of the field, on which places lie when they aren't nine, and how large they are there.</summary>
    private const float HALF_WIDTH = 2.75f, HALF_DEPTH = 3.6f, ROOMY = 1.85f;

    /// <summary>Nine of them are strewn, and yet far enough from each other for a thumb.</summary>
    private static readonly Vector2[] strewn =
    [
        new(-1.95f, 2.55f), new(0.15f, 2.85f), new(2.05f, 2.4f),
        new(-2.05f, 0.15f), new(-0.05f, 0.45f), new(1.95f, -0.1f),
        new(-1.85f, -2.45f), new(0.2f, -2.05f), new(2f, -2.6f),
    ];

    /// <summary>Each mirrors the others.</summary>
    private static readonly Vector2[] arrangements = [new(1f, 1f), new(-1f, 1f), new(1f, -1f), new(-1f, -1f)];

    public static int ARRANGEMENTS => arrangements.Length;

    [SceneData] internal TreasureLook look = null!;
    [SceneData] internal StageView view = null!;
    [SceneData] internal List<TreasurePlace> places = [];
    [SceneData] internal MeshView field = null!, sheet = null!, roll = null!;

    /// <summary>Pictures that the server may have for the ground, for what lies around it, and for the way down.</summary>
    [SceneData] internal MeshView ground = null!, around = null!, carpet = null!;
    [SceneData] internal Rect toolPlace = null!, light = null!;
    [SceneData] internal Image tool = null!;
    [SceneData] internal Transform find = null!, snail = null!, snailHead = null!;
    [SceneData] internal SoundSource knock = null!, finding = null!, nothing = null!, way = null!;

    /// <summary>The number of a place was pressed, from 0.</summary>
    public readonly SceneEvent<int> OnPick = new();

    private Figure player = null!;

    /// <param name="model">The animal that digs.</param>
    public async Task Open(string model) =>
        player = await this.InviteModel(model, new Vector3(2.15f, 0f, -5.75f), new Vector3(-24f, 196f, 0f), 1.1f);

    /// <param name="background">Of the sea, and all that is far away.</param>
    /// <param name="surroundings">Of the ground around the field.</param>
    /// <param name="way">Of what unrolls over the field on the way down.</param>
    public void Dress(Color? background, Picture? surroundings, Picture? way)
    {
        if (background is { } color)
            view.Paint(look.Sky with { Sea = color, Shallows = color.Lighter(0.2f), Haze = color });
        Show(around, surroundings);
        Show(carpet, way);
    }

    /// <summary>As the player has left it.</summary>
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

    /// <summary>As many as there are, in rows that fill the field.</summary>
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

    /// <summary>Those that are open already never take a press.</summary>
    public void SetInteractable(bool isInteractable) => places.ForEach(place => place.button.IsInteractable = isInteractable && !place.IsOpen);

    /// <summary>Ends when the place is open.</summary>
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

    /// <summary>It rises out of the hole, with light behind it.</summary>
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

    /// <summary>It goes to the player's other things.</summary>
    public void Collect()
    {
        light.Hide();
        find.Hide();
    }

    /// <summary>Somebody lives here, comes to the edge, and looks up. There is room for what it says, also at the top.</summary>
    public async Task RevealNothing(TreasurePlace place)
    {
        snail.Position = place.Transform.Position + new Vector3(0f, 0.04f, -0.42f);
        snail.Show();
        snail.SetScale(0f);
        await snail.ScaleTo(1.25f, FIND_SECONDS, Curve.OutBack);
        await snailHead.TurnTo(new Vector3(0f, 0f, -16f), 0.3f, Curve.OutBack);
        nothing.Play();
        Speech speech = snail.Says("Hm?", height: 0.5f, CHAIN);
        await Clock.GameDelay(SECONDS_TO_REGRET, UntilDestroyed);
        speech.End();
        snail.Hide();
    }

    /// <summary>Everything sinks, and the next field unrolls over this one.</summary>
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

    /// <summary>From the far edge to the near one. The more lies flat, the thinner is the roll.</summary>
    private void Unroll(float share)
    {
        float far = TreasureForms.DEPTH / 2f, radius = float.Lerp(1f, 0.3f, share);
        sheet.Transform.LocalScale = new Vector3(1f, 1f, MathF.Max(0.01f, TreasureForms.DEPTH * share));
        roll.Transform.LocalScale = new Vector3(1f, radius, radius);
        roll.Transform.LocalPosition = new Vector3(0f, 0.06f + radius / 2f, far - TreasureForms.DEPTH * share);
        roll.Transform.LocalAngles = new Vector3(-share * 900f, 0f, 0f);
    }

    /// <param name="from">0 touches the place, 1 is as far back as it goes.</param>
    private Tween Swing(float from, float to, float seconds) => tool.Animate(seconds, t =>
    {
        float back = float.Lerp(from, to, t);
        Vector2 way = look.Grip - look.Blade;
        tool.Transform.LocalAngles = new Vector3(0f, 0f, -look.Stroke.X * back);
        tool.Rect.AnchoredPosition = (way + Vector2.Normalize(way) * look.Stroke.Y * back) * tool.Rect.Size.X;
    }, Curve.InQuad);

    /// <summary>Nearer to the camera, so that nothing beside it is in the way.</summary>
    private void PutBefore(Rect canvas, TreasurePlace place, float metres) =>
        canvas.Position = place.Transform.Position - Vector3.Transform(Vector3.UnitZ, view.camera.Transform.Rotation) * metres;
}
