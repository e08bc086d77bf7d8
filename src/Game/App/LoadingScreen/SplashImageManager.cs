using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Downloads the picture for the loading screen that the server has chosen. It is shown from the next start on.</summary>
public sealed class SplashImageManager(GameHost host)
{
    private const string FILENAME = "cached_image.png";
    private const string IMAGE_DEFAULT = "default";
    private const string IMAGE_IDENTIFIER = "identifier";
    private const string SPLASHBG_FEATURE_FLAG = "splash_BG_config";

    private readonly string path = GetPath(host);

    public static string GetPath(GameHost host) => Path.Combine(host.App.DataFolder, FILENAME);

    /// <summary>Never throws, because the loading screen has a default picture.</summary>
    public async Task Init(TitleData titleData)
    {
        try
        {
            var wanted = titleData.GetDeserializedValue<Dictionary<string, object?>>(SPLASHBG_FEATURE_FLAG);
            string identifier = wanted is { Count: > 0 }
                ? Convert.ToString(wanted[IMAGE_IDENTIFIER], CultureInfo.InvariantCulture)! : IMAGE_DEFAULT;
            if (identifier == IMAGE_DEFAULT)
                DeleteSavedImage();
            else if (host.Preferences.GetText(IMAGE_IDENTIFIER) != identifier)
                await Replace(wanted!, identifier);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            host.Report("Error initializing SplashImageManager", error);
        }
    }

    private async Task Replace(Dictionary<string, object?> wanted, string identifier)
    {
        if (await Pictures.Of(host).LoadSprite(wanted) is not { } picture)
        {
            DeleteSavedImage();
            return;
        }

        // Written to a temporary file and renamed, so that the next start never finds an incomplete picture.
        await File.WriteAllBytesAsync(path + ".new", picture.ToPng());
        File.Move(path + ".new", path, overwrite: true);
        SetIdentifier(identifier);
    }

    private void DeleteSavedImage()
    {
        File.Delete(path);
        host.Preferences.Delete(IMAGE_IDENTIFIER);
    }

    private void SetIdentifier(string identifier)
    {
        host.Preferences.SetText(IMAGE_IDENTIFIER, identifier);
        host.Preferences.Save();
    }
}
