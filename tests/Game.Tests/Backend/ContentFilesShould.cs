using Kestrane.Stage;
using Kestrane.Tests.Ui;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

/// <summary>Pictures that aren't installed with the game, but come from the server.</summary>
public sealed class ContentFilesShould : IDisposable
{
    private readonly StartedServer server = new(HeadlessGame.Today);
    private readonly HeadlessGame game = new(typeof(Pictures).Assembly);
    private readonly ContentFiles files;

    public ContentFilesShould()
    {
        server.AddPicture("season/cake.png", PictureHost.Draw(40));
        server.AddPicture("season/tart.png", PictureHost.Draw(40));
        server.AddPicture("season/pie.png", PictureHost.Draw(45));
        server.AddPicture("season/pie.jpg", PictureHost.Draw(45));
        server.AddPicture("preload/door.png", PictureHost.Draw(50));
        server.AddPicture("preload/trick.png", "#!/bin/sh"u8.ToArray());
        server.AddPicture("tool.sh", "#!/bin/sh"u8.ToArray());
        files = new ContentFiles(server.Address, game.Host);
        game.Host.Assets.FindElsewhere = files.Find;
    }

    private string[] Kept => Directory.GetFiles(Path.Combine(game.Host.App.DataFolder, "content"));

    public void Dispose()
    {
        files.Dispose();
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void BeFetchedWhenTheirPictureIsNeeded()
    {
        Assert.Equal(40, Load("season/cake")?.Width);
        string file = Assert.Single(Kept);

        // A damaged file is fetched again by the next game.
        File.WriteAllText(file, "half a pict");
        using var next = new ContentFiles(server.Address, game.Host);
        Assert.Equal(file, game.Await(next.Find("season/cake")));
        Assert.Equal(PictureHost.Draw(40), File.ReadAllBytes(file));
    }

    /// <summary>One picture may have two names, and one name may have two files.</summary>
    [Theory]
    [InlineData("season/cake", 40)]
    [InlineData("season/tart", 40)]
    [InlineData("season/pie", 45)]
    public void BeFoundByEachOfTheirNames(string name, int width) => Assert.Equal(width, Load(name)?.Width);

    [Fact]
    public void BeReportedOnceWhenTheyAreNowhere()
    {
        game.ExpectsErrors = true;
        foreach (string name in (string[])["nothing", "tool", "../../tool", "nothing"])
            Assert.Null(Load(name));
        Assert.Equal(3, game.Errors.Count);
    }

    [Fact]
    public void BeFetchedAheadAndDeletedAfterTwoMonthsOfDisuse()
    {
        Assert.Equal(["preload/door"], game.Await(files.FetchAll("preload")));
        string door = Assert.Single(Kept);

        // The folder may have been there before the game.
        DateTime now = game.Host.Clock.Provider.GetUtcNow().UtcDateTime;
        string own = Path.Combine(Path.GetDirectoryName(door)!, "cat.png");
        File.WriteAllText(own, "the player's own");
        File.SetLastWriteTimeUtc(own, now.AddYears(-1));

        File.SetLastWriteTimeUtc(door, now.AddDays(-59));
        game.Await(files.Clean());
        Assert.Equal(2, Kept.Length);
        File.SetLastWriteTimeUtc(door, now.AddDays(-61));
        game.Await(files.Clean());
        Assert.Equal([own], Kept);
    }

    [Theory]
    [InlineData("climber")]
    [InlineData("changeling")]
    public void RefuseUnsafeFilesFromAHost(string name)
    {
        using var host = new PictureHost();
        using var tricked = new ContentFiles(host.Address, game.Host);
        Assert.Null(game.Await(tricked.Find(name)));
        Assert.False(Directory.Exists(Path.Combine(game.Host.App.DataFolder, "content")));
    }

    private Picture? Load(string name) =>
        game.Await(Pictures.Of(game.Host).LoadSprite(new Dictionary<string, object?> { ["image_address"] = name }));
}
