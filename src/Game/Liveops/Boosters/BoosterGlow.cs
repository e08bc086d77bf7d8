/*
 * Keeps the running boosters in the order they started and colours the rim for the last in the
 * list. Set hides the glow when the list is empty, and Enabled fades it in.
 */
namespace Kestrane.Ombrix;

/// <summary>While boosters work, the rim of the screen glows faintly in the colour of the latest one.</summary>
internal sealed class BoosterGlow : Component
{
    private const float SECONDS = 0.5f;
    private const int STRENGTH = 120;

    private static readonly Dictionary<string, Color> colors = new()
    {
        ["BarBreaker"] = new(0x8a, 0x56, 0xe2, STRENGTH),
        ["StealCraze"] = new(0xd9, 0x41, 0x8c, STRENGTH),
        ["IslandBoom"] = new(0x3b, 0xaa, 0x5a, STRENGTH),
        ["BetMania"] = new(0xf0, 0x7b, 0x22, STRENGTH),
    };

    [SceneData] internal Image rim = null!;

    private readonly List<string> working = [];

    public void Set(string booster, bool isWorking)
    {
        // Removing first avoids duplicates and moves a restarted booster to the end. If BetMania
        // ends after BarBreaker and BetMania had started in turn, the rim goes back to
        // BarBreaker's colour.
        working.Remove(booster);
        if (isWorking)
            working.Add(booster);
        if (working.Count == 0)
        {
            this.Hide();
            return;
        }

        // A booster without an entry in colors throws here.
        rim.Color = colors[working[^1]];
        this.Show();
    }

    public override void Enabled()
    {
        base.Enabled();
        SceneObject.Get<CanvasGroup>()!.Alpha = 0f;
        SceneObject.Get<CanvasGroup>()!.FadeTo(1f, SECONDS);
    }
}
