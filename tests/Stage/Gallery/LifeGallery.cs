using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>All small animals of the islands, side by side on the water.</summary>
internal sealed class LifeStage : WorldLayout<StageShow>
{
    private const int COLUMNS = 4;

    protected override void Build(Transform root, StageShow show)
    {
        int rows = (Roamers.Names.Count() + COLUMNS - 1) / COLUMNS;
        root.Stage(Stages.Events, Skies.Day, pitch: 42f, fieldOfView: 30f, new(-2.3f, 0f, 0f), new(2.3f, 0f, 0f), new(0f, 0f, rows * 1.3f));
        foreach ((int number, string name) in Roamers.Names.Index())
            root.Mesh(Roamers.Get(name).Form).Standing(
                number % COLUMNS * 1.2f - 1.8f, Land.SEA_LEVEL + (Roamers.Get(name).Gait is Gait.Flies or Gait.Hovers ? 0.5f : 0f),
                (rows - 1 - number / COLUMNS) * 1.3f,
                yaw: Roamers.Get(name).Gait is Gait.Drifts ? 170f : 130f);
    }
}

[Asset("worldLife", Label = "Gallery")]
internal sealed class WorldLife() : WorldGallery(0.4f, new LifeStage());
