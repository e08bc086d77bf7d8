namespace Kestrane.Ombrix;

/// <summary>Saves a numbered screenshot to the data folder when a key is pressed.</summary>
public sealed class takeScreenShot : Component
{
    private const string NUMBER_KEY = "number";

    public Keys key = Keys.G;

    /// <summary>The size of the last screenshot, such as "1080X1920"; empty before the first.</summary>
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
