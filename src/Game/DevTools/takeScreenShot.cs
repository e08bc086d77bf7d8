namespace Kestrane.Ombrix;

/// <summary>A key puts what the window shows into the data folder, as a picture with a number.</summary>
public sealed class takeScreenShot : Component
{
    private const string NUMBER_KEY = "number";

    public Keys key = Keys.G;

    /// <summary>Of the last picture, such as "1080X1920"; empty until there is one.</summary>
    public string resolution = "";

    public override void Update(float deltaTime)
    {
        if (Host.Input.IsTyping || !Host.Input.WentDown(key))
            return;

        Vector2 window = Host.App.WindowSize;
        resolution = $"{(int)window.X}X{(int)window.Y}";
        int number = Host.Preferences.GetInt(NUMBER_KEY);
        string file = Path.Combine(Host.App.DataFolder, $"{Host.App.Name}_ScreenShot-{resolution}-{number}.png");
        try
        {
            File.WriteAllBytes(file, Host.App.Capture().ToPng());
            Host.Preferences.SetInt(NUMBER_KEY, number + 1);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Host.Report($"{file} can't be written", error);
        }
    }
}
