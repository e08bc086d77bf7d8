using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Lists of people and tracks of prizes.</summary>
[Asset("widgetsLists", Label = "Gallery")]
internal sealed class ListsGallery : CanvasLayout<Animator>
{
    private static readonly string[] names = ["Mira", "Odo", "Pepper", "Lin", "Juno", "Teo", "Wanda", "Kiki", "Bram", "Suri"];
    private static readonly string[] faces = ["fox", "bear", "cat", "panda", "owl", "frog", "tiger", "koala", "rabbit", "pig"];

    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill().Background("sky");
        Rect panel = screen.Panel(1000f);
        panel.Ribbon("Lists");
        MilestoneScroll track = panel.Add(new MilestoneScrollLayout("Gold", "star", width: 860f));
        SampleList people = panel.Add(new SampleListLayout()).Sized(860f, 860f);

        view.State("Shown", 0.1f).At(0f, () =>
        {
            track.Render([.. Enumerable.Range(0, 12).Select(i => new MilestoneViewModel(
                i, TreasureMoment.Of((i % 2 == 0 ? "CN" : "GM", 50 * (i + 1))), 100 * (i + 1)))],
                TreasureMoment.Of(("ST", 100)), 260, countCurrentLevel: false);
            track.FillUpToScore(280).Forget("Filling a track");
            people.Render([.. Enumerable.Range(0, 200).Select(i => new Dictionary<string, object?>
            {
                ["id"] = $"{i}", ["name"] = names[i % names.Length], ["avatar"] = faces[i % faces.Length], ["is_new"] = i > 197,
            })]);
        });
    }
}

internal sealed class SampleList : TabItemContainer
{
    public List<string> Tapped { get; } = [];

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) =>
        Tapped.Add($"{buttonId} {data["id"]}");
}

internal sealed class SampleEntry : TabItemBase
{
    protected override Task RenderAdditionalData(Dictionary<string, object?> data)
    {
        headerText!.Text = $"{data["name"]}";
        subText!.Text = "Island 12";
        return Task.CompletedTask;
    }
}

internal sealed class SampleListLayout : CanvasLayout<SampleList>
{
    protected override void Build(Rect root, SampleList list)
    {
        list.infiniteScroll = root.List(gap: 16f).Fill();
        list.itemLayout = new SampleEntryLayout();
    }
}

internal sealed class SampleEntryLayout : CanvasLayout<SampleEntry>
{
    protected override void Build(Rect root, SampleEntry entry) => root.Entry(entry, "Visit");
}
