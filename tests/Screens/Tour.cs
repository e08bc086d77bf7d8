using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Screens;

/// <summary>Shows one view after the other in the real window, and writes down what is seen.</summary>
internal sealed class Tour : Component
{
    /// <summary>Long enough for whatever moves in.</summary>
    private const float SECONDS_TO_SETTLE = 1.3f;

    public static TourPlan Plan { get; set; } = null!;

    public override void Started()
    {
        base.Started();
        Run().Forget("Showing the views");
    }

    private async Task Run()
    {
        try
        {
            Directory.CreateDirectory(Plan.Folder);
            Host.App.WindowSize = Plan.WindowSize;
            await Clock.Delay(0.5f);
            foreach (string name in Host.Assets.NamesWithLabel("Gallery").Concat(Host.Assets.NamesOf<ILayout<PopUp>>()).Distinct())
            {
                if (Plan.Includes(name))
                    await Show(name);
            }
        }
        finally
        {
            Host.App.Quit();
        }
    }

    private async Task Show(string name)
    {
        if (await Host.Assets.Load<ILayout<Component>>(name) is not { } layout)
            return;

        Rect canvas = SceneObject.Scene.AddCanvas(name);
        Component view = canvas.Add(layout);
        Samples.Fill(name, view);
        view.Show();
        await (view is ITakesItsTime slow ? slow.GetReady() : Clock.Delay(SECONDS_TO_SETTLE));

        string file = Path.Combine(Plan.Folder, $"{name.Replace('/', '-')}.png");
        await File.WriteAllBytesAsync(file, Host.App.Capture().ToPng());
        Console.WriteLine(file);
        canvas.SceneObject.Destroy();
        await Clock.NextFrame();
    }
}

[Asset("Tour")]
internal sealed class TourScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        // Worlds that views bring along have cameras of their own, and those are to be the nearest.
        scene.Add<Camera>("Camera").Standing(0f, 5000f, 0f).Background = new Color(46, 155, 230);
        scene.Add<Tour>();
    }
}
