using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Screens;

/// <summary>Shows one view after the other in the real window, and saves a picture of each.</summary>
internal sealed class Tour : Component
{
    /// <summary>Long enough for the animations with which views appear.</summary>
    private const float SECONDS_TO_SETTLE = 1.3f;

    /// <summary>Some goods appear only when their boat has arrived, which takes longer.</summary>
    private const float SECONDS_TO_SETTLE_AGAIN = 3f;
    private const int OVER_ALL = 1000;

    private static readonly TextStyle timeStyle = Look.Caption with { Size = 44f };

    public static TourPlan Plan { get; set; } = null!;

    public override void Started()
    {
        base.Started();
        Run().Forget("Showing the views");
    }

    public override void Update(float deltaTime) => Plan.Time.NextFrame();

    private async Task Run()
    {
        try
        {
            Directory.CreateDirectory(Plan.Folder);
            Host.App.WindowSize = Plan.WindowSize;
            await Clock.Delay(0.5f);
            string[] views = [.. Host.Assets.NamesWithLabel("Gallery").Concat(Host.Assets.NamesOf<ILayout<PopUp>>()).Distinct()];
            foreach (string name in Plan.ChooseFrom(views))
                await Show(name);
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

        string file = Path.Combine(Plan.Folder, name.Replace('/', '-') + (Plan.Moments > 0 ? "-strip.png" : ".png"));
        await File.WriteAllBytesAsync(file, Plan.Moments > 0 ? await Film(view) : await Photograph(view));
        Console.WriteLine(file);
        canvas.SceneObject.Destroy();
        await Clock.NextFrame();
    }

    private async Task<byte[]> Photograph(Component view)
    {
        await (view is ITakesItsTime slow ? slow.GetReady() : Clock.Delay(SECONDS_TO_SETTLE));
        if (Plan.IsOther)
        {
            await OtherWorld.Dress(view);
            await Clock.Delay(SECONDS_TO_SETTLE_AGAIN);
        }

        return Host.App.Capture().ToPng();
    }

    private async Task<byte[]> Film(Component view)
    {
        // Views with a moment of their own play up to it first, and the film goes on from there.
        if (view is ITakesItsTime slow and not MotionPage)
            await slow.GetReady();
        Clock.Scale = 1f;

        Rect canvas = SceneObject.Scene.AddCanvas("Time", OVER_ALL);
        Label time = canvas.Text("", timeStyle).At(Spot.BottomLeft, 12f, 8f);
        float end = Plan.To ?? (view as MotionPage)?.Seconds ?? SECONDS_TO_SETTLE;
        double start = Clock.RealTime;
        List<Picture> moments = [];
        for (int i = 0; i < Plan.Moments; i++)
        {
            float moment = float.Lerp(Plan.From, end, Plan.Moments > 1 ? (float)i / (Plan.Moments - 1) : 1f);
            time.Text = moment.ToString("0.00", CultureInfo.InvariantCulture);
            await Clock.Delay((float)(start + moment - Clock.RealTime));
            moments.Add(Host.App.Capture());
        }

        canvas.SceneObject.Destroy();
        return Strip.Join(moments);
    }
}

[Asset("Tour")]
internal sealed class TourScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        // Views can bring worlds with cameras of their own. This camera is far away, so that theirs are the nearest.
        scene.Add<Camera>("Camera").Standing(0f, 5000f, 0f).Background = new Color(46, 155, 230);
        scene.Add<Tour>();
    }
}
