using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>
/// Content in which whatever may be chosen is chosen differently: other prices, levels and bets, longer and shorter lists, several prizes
/// in place of one, pictures that nobody has. What only works with the server's own content fails here.
/// <para>
/// To add to it, put a file into the folder "OtherWorld" that is called like the server's and lies in the same folder, with nothing but
/// what is different; see <see cref="TestContent.Join"/>. A feature whose server "may choose" something chooses it there. For views that
/// are shown without a server, <see cref="Dress"/> does the same with what they are given.
/// </para>
/// </summary>
public static class OtherWorld
{
    private const string NOWHERE = "http://127.0.0.1:1/nobody.png";

    private static readonly string folder = Path.Combine(AppContext.BaseDirectory, nameof(OtherWorld));

    /// <summary>By name, as servers and boards take it.</summary>
    public static Dictionary<string, string> Content => Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories).ToDictionary(
        file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'), File.ReadAllText);

    /// <summary>The same for somebody who has never played: the guide leads her first.</summary>
    public static Dictionary<string, string> NewContent => new(Content) { ["new-player"] = """{ "tutorial": true }""" };

    private static Dictionary<string, object?> Prizes => new()
    {
        ["CN"] = 1_234_567L,
        ["SH"] = 1L,
        ["GM"] = new Dictionary<string, object?> { ["text"] = 99_999L, ["dynamicImages"] = SamplePictures.Only("currency_sprite", "cake") },
        ["Gift"] = new Dictionary<string, object?> { ["id"] = "Gift", ["dynamicImages"] = SamplePictures.Only("currency_sprite", "strawberry"), ["prizes"] = new Dictionary<string, object?> { ["ST"] = 5L } },
        ["Surprise"] = new Dictionary<string, object?> { ["dynamicImages"] = new List<Dictionary<string, object?>> { new() { ["id"] = "currency_sprite", ["image_url"] = NOWHERE } } },
    };

    /// <summary>Texts get twice as long, pictures others or none, panels have many prizes, and bars many stops.</summary>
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

        foreach (PrizePanel panel in view.SceneObject.GetAllBelow<PrizePanel>().Where(panel => panel.SceneObject.IsActiveInScene).ToArray())
            drawing.Add(panel.Render(Prizes));
        foreach (PrizeBar bar in view.SceneObject.GetAllBelow<PrizeBar>().Where(bar => bar.stops != null && bar.SceneObject.IsActiveInScene).ToArray())
            drawing.Add(bar.Render(90, 45, Prizes, milestonesData: [.. Enumerable.Range(1, 8).Select(i => new MilestoneBarData(i * 10, Prizes))], showCompletedMilestones: true));
        await Task.WhenAll(drawing);
    }
}
