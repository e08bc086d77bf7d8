namespace Kestrane.Ombrix;

/// <summary>The levels on a golden chain, each with its treasure, and a chest at the end that shows its content when pressed.</summary>
internal sealed class LevelChainLayout(
    IReadOnlyList<IReadOnlyDictionary<string, object?>> finds, IReadOnlyDictionary<string, object?> grandPrize) : CanvasLayout<PrizeSteps>
{
    private const float WIDTH = 1000f, PLATE = 150f;
    private const float LINK = 96f;

    protected override void Build(Rect root, PrizeSteps chain)
    {
        root.Sized(WIDTH, PLATE);
        root.Image("chip").Sized(WIDTH + 8f, 104f).At(Spot.Middle);
        float step = (WIDTH - PLATE) / finds.Count;
        Picture links = Picture.Of(MakeLinks(), yaw: 0f);
        for (int i = 0; i < finds.Count; i++)
            root.Image("white").Sized(LINK, LINK).At(Spot.Left, (i + 0.5f) * step + (PLATE - LINK) / 2f).Picture = links;
        for (int i = 0; i < finds.Count; i++)
            chain.AddStep(finds[i], PLATE).At(Spot.Left, i * step);

        Image chest = chain.AddStep(new Dictionary<string, object?>(), PLATE).At(Spot.Left, finds.Count * step);
        chest.Image("chestGold").Sized(PLATE * 0.68f, PLATE * 0.68f).At(Spot.Middle, y: 8f);
        chest.SceneObject.Get<PrizeTooltip>()!.Render(new() { ["prizes"] = grandPrize });
    }

    /// <summary>Three linked rings.</summary>
    private static Mesh MakeLinks()
    {
        Mesh ring = Solids.Hoop(0.3f, 0.08f, Paint.Gold);
        return new Mesh().Add(ring, new Vector3(-0.42f, 0f, 0f)).Add(ring, default, new Vector3(0f, 78f, 0f))
            .Add(ring, new Vector3(0.42f, 0f, 0f));
    }
}
