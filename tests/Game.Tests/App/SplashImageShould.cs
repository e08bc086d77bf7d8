using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.App;

public sealed class SplashImageShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(SplashImageManager).Assembly) { ExpectsErrors = true };

    public void Dispose() => game.Dispose();

    [Fact]
    public void BeSeenFromTheNextStartOnUntilTheBackendWantsAnother()
    {
        Picture usual = Show();
        Load("""{"identifier":"winter","image_address":"island"}""");
        Picture stored = Show();
        Assert.NotSame(usual, stored);

        // The file's name says that the picture is stored already, so it isn't fetched again.
        Load("""{"identifier":"winter","image_address":"fox"}""");
        Assert.Equal(stored.ToPng(), Show().ToPng());

        Load("""{"image_address":"fox"}""");
        Assert.Equal(stored.ToPng(), Show().ToPng());

        Load("""{"identifier":"default"}""");
        Assert.Same(usual, Show());

        Load("""{"identifier":7,"image_address":"fox"}""");
        Assert.NotSame(usual, Show());

        Load("""{"identifier":"summer","image_address":"no such picture"}""");
        Assert.Same(usual, Show());
    }

    private void Load(string configuration)
    {
        var titleData = new TitleData();
        titleData.Init(new Dictionary<string, string> { ["splash_BG_config"] = configuration });
        game.Await(new SplashImageManager(game.Host).Init(titleData));
    }

    private Picture Show()
    {
        SplashImageChanger changer = game.Open<LoginManager>("login").SceneObject.GetAllBelow<SplashImageChanger>()[0];

        // The boat would float over any other picture.
        Assert.Equal(!File.Exists(SplashImageManager.GetPath(game.Host)), changer.scenery.SceneObject.IsActive);
        return changer.SceneObject.Get<Image>()!.Picture!;
    }
}
