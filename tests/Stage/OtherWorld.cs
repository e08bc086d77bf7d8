using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>
/// Content that differs wherever content may choose: other prices, levels and bets, longer and shorter lists, several prizes in
/// place of one, missing pictures. Code that only works with the server's own content fails here.
/// <para>
/// To extend it, add a file to the folder "OtherWorld" with the name and subfolder of the server's file, containing only the
/// differences; see <see cref="TestContent.Join"/>. Wherever a feature says that the server "may choose" something, choose it
/// there. <see cref="Dress"/> changes views that are shown without a server in the same way.
/// </para>
/// </summary>
public static class OtherWorld
{
    private const string NOWHERE = "http://127.0.0.1:1/nobody.png";

    private static readonly string folder = Path.Combine(AppContext.BaseDirectory, nameof(OtherWorld));

    /// <summary>The files' texts by name, as servers and boards take them.</summary>
    public static Dictionary<string, string> Content => Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories).ToDictionary(
        file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'), File.ReadAllText);

    /// <summary><see cref="Content"/> with the tutorial, for a new player.</summary>
    public static Dictionary<string, string> NewContent => new(Content) { ["new-player"] = """{ "tutorial": true }""" };

    private static Dictionary<string, object?> Prizes => new()
    {
        ["CN"] = 1_234_567L,
        ["SH"] = 1L,
        ["GM"] = new Dictionary<string, object?> { ["text"] = 99_999L, ["dynamicImages"] = SamplePictures.Only("currency_sprite", "cake") },
        ["Gift"] = new Dictionary<string, object?>
        {
            ["id"] = "Gift",
            ["dynamicImages"] = SamplePictures.Only("currency_sprite", "strawberry"),
            ["prizes"] = new Dictionary<string, object?> { ["ST"] = 5L },
        },
        ["Surprise"] = new Dictionary<string, object?>
        {
            ["dynamicImages"] = new List<Dictionary<string, object?>> { new() { ["id"] = "currency_sprite", ["image_url"] = NOWHERE } },
        },
    };

    /// <summary>
    /// Changes a view: doubles its texts, replaces or removes its pictures, and gives its panels many prizes and its bars many goals.
    /// </summary>
    public static async Task Dress(Component view)
    {
        foreach (Label label in view.SceneObject.GetAllBelow<Label>().Where(label => label.Text.Any(char.IsLetter)))
            label.Text = $"{label.Text} {label.Text}";

        List<Task> drawing = [];
        foreach (Component shown in view.SceneObject.GetAllBelow<Component>().Where(part => part is IShowsPictures).ToArray())
            drawing.Add(shown.WithOne<DynamicImageHolder>().CreateAssets(
                [.. shown.SceneObject.FindPlaces<DynamicImage>().Select((place, i) => new Dictionary<string, object?>
                {
                    ["id"] = place.Id,
                    [i % 2 == 0 ? "image_url" : "image_address"] = i % 2 == 0 ? NOWHERE : "cake",
                })]));

        foreach (MilestoneScroll track in view.SceneObject.GetAllBelow<MilestoneScroll>().Where(track => track.SceneObject.IsActiveInScene).ToArray())
            track.Render(
                [.. Enumerable.Range(0, 20).Select(i => new MilestoneViewModel(i, Prizes, (i + 1) * 1_000))],
                Prizes, 8_450, countCurrentLevel: false);
        foreach (PrizePanel panel in view.SceneObject.GetAllBelow<PrizePanel>().Where(panel => panel.SceneObject.IsActiveInScene).ToArray())
            drawing.Add(panel.Render(Prizes));
        foreach (PrizeBar bar in view.SceneObject.GetAllBelow<PrizeBar>()
            .Where(bar => bar.stops != null && bar.SceneObject.IsActiveInScene).ToArray())
            drawing.Add(bar.Render(90, 45, Prizes,
                milestonesData: [.. Enumerable.Range(1, 8).Select(i => new MilestoneBarData(i * 10, Prizes))], showCompletedMilestones: true));
        await Task.WhenAll(drawing);
    }
}
