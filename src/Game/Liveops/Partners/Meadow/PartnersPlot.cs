namespace Kestrane.Ombrix;

/// <summary>A house with its two builders, and their progress.</summary>
public sealed class PartnersPlot : Component
{
    public const float GLIDE_SECONDS = 0.7f;
    private const float PLANK_SECONDS = 0.5f, SECONDS_APART = 0.06f, SETTLE_SECONDS = 0.26f;
    private const int MOST_PLANKS = 8;
    private const float FACE = 68f;

    /// <summary>From this step on, the house has a scaffold until the roof is finished.</summary>
    private const int FIRST_WALL = 2;

    private static readonly Vector3 left = new(-1.45f, 0f, -1.6f), right = new(1.45f, 0f, -1.6f), sawhorse = new(0f, 0.5f, -2.6f);
    private static readonly Color ghost = new(210, 236, 255, 120);

    /// <summary>The parts of the house, from the floor to the flag.</summary>
    [SceneData] internal List<MeshView> steps = [];

    /// <summary>
    /// The steps that stood when the player came, as a single mesh: four houses with fifteen meshes each would cost too much to draw.
    /// </summary>
    [SceneData] internal MeshView standing = null!;
    [SceneData] internal MeshView site = null!, ground = null!, scaffold = null!;
    [SceneData] internal CanvasGroup sign = null!;
    [SceneData] internal Button invitation = null!;

    /// <summary>Covers the whole house.</summary>
    [SceneData] internal Button press = null!;
    [SceneData] internal fillAnimation bar = null!;
    [SceneData] internal Label score = null!;
    [SceneData] internal Image news = null!, done = null!;

    /// <summary>The next prize of the house.</summary>
    [SceneData] internal Image plate = null!;
    [SceneData] internal PrizePanel prize = null!;
    [SceneData] internal VirtualCamera view = null!;
    [SceneData] internal SoundSource hammer = null!;

    private readonly List<(Character Animal, Rect Name)> builders = [];
    private int built, stood;
    private bool isOffered;
    private string? asked;

    /// <summary>The site is roped off until the first plank is placed.</summary>
    private MeshView Floor => built > 0 ? ground : site;

    /// <summary>Shows a free place, with a question mark instead of a partner.</summary>
    /// <param name="animal">The asset of the player's character.</param>
    /// <param name="asked">The friend who was asked to build here, and may still accept.</param>
    public async Task Offer(string animal, string? asked)
    {
        if (isOffered && asked == this.asked)
            return;

        (isOffered, this.asked) = (true, asked);
        ShowSteps(0);
        bar.Hide();
        plate.Hide();
        news.Hide();
        done.Hide();
        invitation.Show();
        Clear();
        await Add(animal, "You", left, 150f);

        // The ghost marks the place of a future partner.
        if (await Add("Characters/Rabbit", asked == null ? "?" : $"{asked}?", right, 205f) is { } nobody)
            nobody.SetCharacterColor(ghost);
    }

    /// <summary>Shows the player and the partner at their house.</summary>
    /// <param name="face">The picture that the partner has chosen, if any.</param>
    public async Task Settle(string animal, string partnerAnimal, string partner, string? face = null)
    {
        isOffered = false;
        invitation.Hide();
        Clear();
        await Add(animal, "You", left, 150f);
        await Add(partnerAnimal, partner, right, 205f, face);
    }

    /// <summary>Shows how much of the house is built.</summary>
    /// <param name="hasNews">The partner has done something that the player hasn't seen.</param>
    public void Show(int planks, int goal, bool hasNews)
    {
        ShowSteps(StepsOf(planks, goal));
        bool isDone = built == steps.Count;
        bar.SceneObject.SetActive(!isDone);
        plate.SceneObject.SetActive(!isDone);
        done.SceneObject.SetActive(isDone);
        news.SceneObject.SetActive(hasNews && !isDone);
    }

    /// <summary>Shows the distance to the next milestone, and its prize.</summary>
    public Task ShowStretch(int planks, int goal, IReadOnlyDictionary<string, object?> reward)
    {
        bar.Set(planks, goal);
        score.Text = $"{planks}/{goal}";
        return prize.Render(reward);
    }

    /// <summary>Lets planks fly in, and the house grow with them. Ends when the last one is in its place.</summary>
    /// <param name="isPartners">The partner has brought the planks.</param>
    /// <param name="speed">1 for the normal speed.</param>
    public async Task Grow(int planks, int after, int goal, bool isPartners, float speed)
    {
        int end = StepsOf(after, goal), count = Math.Clamp(planks, Math.Min(end - built, MOST_PLANKS), MOST_PLANKS);
        List<Task> flights = [];
        for (int i = 0; i < count; i++)
        {
            // The last planks bring the new steps, so that no step appears before its planks.
            int step = end - (count - i);
            flights.Add(Bring(step >= built ? steps[step] : null, (isPartners ? right : left) + sawhorse, i * SECONDS_APART, speed));
        }

        for (int i = built; i < end - count; i++)
            steps[i].Show();
        built = end;
        ShowFloor();
        Figure? builder = builders.ElementAtOrDefault(isPartners ? 1 : 0).Animal?.SceneObject.Get<Figure>();
        builder?.Hammer();
        await Task.WhenAll(flights);
        if (builder.Exists())
            builder.StandStill();
        scaffold.SceneObject.SetActive(built >= FIRST_WALL && built < steps.Count);
    }

    public void Celebrate()
    {
        Floor.Burst(Bursts.Confetti);
        foreach ((Character animal, _) in builders)
            animal.OnHitPerfect.Raise();
    }

    /// <summary>
    /// Hides names and builders when the camera is near: names would be too large, and the builders of other houses would stand in the way.
    /// </summary>
    public void StandBack(bool isNear, bool isAside)
    {
        press.IsInteractable = !isNear && !isAside;
        foreach ((Character animal, Rect name) in builders)
        {
            _ = name.Transform.ScaleTo(isNear ? 0.6f : 1f, GLIDE_SECONDS);
            _ = animal.Transform.ScaleTo(isAside ? 0.01f : 1f, GLIDE_SECONDS / 2f);
        }
    }

    /// <summary>
    /// Returns the number of steps that a number of planks makes. The first plank lays the floor, and only the last one completes the house.
    /// </summary>
    private int StepsOf(int planks, int goal) => planks >= goal ? steps.Count : (planks * (steps.Count - 1) + goal - 1) / goal;

    private void ShowSteps(int count)
    {
        if (count != stood)
        {
            standing.Mesh = steps.Take(count).Aggregate(new Mesh(), (house, step) => house.Add(step.Mesh!, default));
            standing.SceneObject.SetActive(count > 0);
        }

        built = stood = count;
        foreach (MeshView step in steps)
            step.Hide();
        scaffold.SceneObject.SetActive(count >= FIRST_WALL && count < steps.Count);
        ShowFloor();
    }

    private void ShowFloor()
    {
        site.SceneObject.SetActive(Floor == site);
        ground.SceneObject.SetActive(Floor == ground);
    }

    /// <param name="part">The step that appears with the plank; null when the plank adds none.</param>
    private async Task Bring(MeshView? part, Vector3 from, float delay, float speed)
    {
        await Clock.GameDelay(delay / speed, UntilDestroyed);
        MeshView plank = this.Mesh(PartnersForms.Plank).Standing(from.X, from.Y, from.Z, yaw: 30f);
        MeshView target = part ?? steps[Math.Max(0, built - 1)];
        await plank.FlyTo(target.Transform.ToWorld((target.Mesh!.Min + target.Mesh.Max) / 2f), 1.1f, PLANK_SECONDS / speed, turns: 1f);
        plank.SceneObject.Destroy();
        hammer.Play();
        Floor.Burst(Bursts.Splinters, 0.6f);
        if (part == null)
            return;

        part.Show();
        var settling = new Curve((0f, 0.6f), (0.5f, 1.12f), (1f, 1f));
        await part.Animate(SETTLE_SECONDS / speed, t => part.Transform.LocalScale = new Vector3(2f - t, t, 2f - t), settling);
    }

    private void Clear()
    {
        foreach ((Character animal, _) in builders)
            animal.SceneObject.Destroy();
        builders.Clear();
    }

    private async Task<Character?> Add(string animal, string name, Vector3 place, float yaw, string? face = null)
    {
        if (await Host.Assets.Load<ILayout<Character>>(animal) is not { } layout || !this.Exists())
            return null;

        Character builder = this.Add(layout).Standing(place.X, place.Y, place.Z);
        builder.Transform.LocalAngles = new Vector3(-12f, yaw, 0f);
        builder.SceneObject.Get<Figure>()?.rightArm.Mesh(PartnersForms.Hammer).Standing(0f, -0.25f, 0.05f);
        Rect tag = builder.Canvas(300f, 80f, facesCamera: true).Standing(0f, 0.32f, 0.62f);
        tag.With<CanvasGroup>().IgnoresPresses = true;
        Rect plate = tag.Row(gap: 8f, padding: new(18f, 4f, 18f, 8f)).Background("timeChip").At(Spot.Middle);
        if (!string.IsNullOrEmpty(face))
            plate.Face(FACE).ShowFace(face);
        plate.Text(Label.Escape(name), Look.Caption);
        builders.Add((builder, plate));
        return builder;
    }
}
