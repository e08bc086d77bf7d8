namespace Kestrane.Ombrix;

/// <summary>Shown above every scene while the game runs with developers' tools.</summary>
internal sealed class DeveloperToolsLayout : CanvasLayout<FPSDisplay>
{
    private const int ORDER = 4100;

    /// <summary>A fiftieth of the screen's height.</summary>
    private static readonly TextStyle style = new("Fredoka", 38.4f, new Color(0, 0, 128));

    public static void Show(GameHost host)
    {
        if (host.Scenes.Find<FPSDisplay>() != null)
            return;

        Rect canvas = host.Scenes.Active.AddCanvas("Developer tools", ORDER);
        canvas.SceneObject.SurviveSceneLoads();
        canvas.Add(new DeveloperToolsLayout());
    }

    protected override void Build(Rect root, FPSDisplay display)
    {
        root.Fill();
        display.label = root.Text("", style).At(Spot.TopLeft);
        root.Add<takeScreenShot>();
    }
}
