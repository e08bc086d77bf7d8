using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Crates in all states: bought, opened by a key, best value, and with tasks from locked to completed.</summary>
[Asset("cratesOfAllKinds", Label = "Gallery")]
internal sealed class CratesGallery : CanvasLayout<CratesMoment>
{
    protected override void Build(Rect root, CratesMoment moment)
    {
        root.Fill().Page("Store", "coin");
        Rect all = root.Grid(columns: 3, gap: 28f).Fill(new(20f, 100f, 20f, 0f));
        for (int i = 0; i < CratesMoment.CRATES; i++)
            moment.crates.Add(all.Add(new CrateLayout()));
    }
}
