using System.Net;
using Kestrane.Tolvik;
using SkiaSharp;

namespace Kestrane.Tests.Backend;

public sealed class WebRequestsShould : IDisposable
{
    private const string ADDRESS = "http://pictures.example/a.png";

    private readonly HeadlessGame game = new(typeof(Client).Assembly);
    private readonly FaultyNetwork network = new();
    private readonly WebRequests web;
    private readonly Pictures pictures;

    public WebRequestsShould()
    {
        web = new WebRequests(game.Host, network.Wrap(new HttpClientHandler()));
        pictures = new Pictures(game.Host, web);
    }

    public void Dispose()
    {
        web.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData(HttpStatusCode.ServiceUnavailable, 5)]
    [InlineData(HttpStatusCode.NotFound, 1)]
    [InlineData(HttpStatusCode.BadRequest, 1)]
    public void RepeatOnlyAfterTemporaryFailures(HttpStatusCode status, int attempts)
    {
        network.Answer = _ => FaultyNetwork.Reply(status, "why");

        var failure = Assert.Throws<WebRequestException>(() => Await(web.LoadJsonFromUrl<int>("http://settings.example/a.json")));

        Assert.Equal(("why", (int)status), (failure.Message, failure.ResponseCode));
        Assert.Equal(attempts, network.Requests.Count);
    }

    [Fact]
    public void SendADocumentUntilItIsAccepted()
    {
        network.Answer = _ => FaultyNetwork.Reply(network.Requests.Count < 3 ? HttpStatusCode.BadGateway : HttpStatusCode.OK, """{"a":2}""");

        var reply = Await(web.SendPostWebRequest<Dictionary<string, int>>("https://status.example/x", new { a = 1 }, timeoutSeconds: 0));

        Assert.Equal(2, reply!["a"]);
        Assert.Equal("""{"a":1}""", network.Requests.Last().Body);
        Assert.Equal(3, network.Requests.Count);
    }

    /// <summary>The pause is measured by the game's clock, like everything that the player waits for.</summary>
    [Fact]
    public void AskAgainWhenTheServerIsSilent()
    {
        game.MeetsSilence = true;
        network.Hangs = _ => network.Requests.Count == 1;
        network.Answer = _ => network.Requests.Count == 1 ? null : FaultyNetwork.Reply(HttpStatusCode.OK, "2");
        DateTimeOffset start = game.Host.Clock.Provider.GetUtcNow();

        Assert.Equal(2, Await(web.LoadJsonFromUrl<int>("http://settings.example/a.json")));
        Assert.InRange((game.Host.Clock.Provider.GetUtcNow() - start).TotalSeconds, 15d, 20d);
    }

    [Fact]
    public void RefuseFilesThatAreTooLarge()
    {
        network.Answer = _ => new HttpResponseMessage { Content = new ByteArrayContent(new byte[9 * 1024 * 1024]) };

        Assert.Throws<WebRequestException>(() => Await(web.LoadFile(ADDRESS)));
        Assert.Single(network.Requests);
    }

    [Fact]
    public void ShareOneDownloadOfAPicture()
    {
        network.Answer = _ => new HttpResponseMessage { Content = new ByteArrayContent(Png()) };

        Task<Picture?>[] loads = [pictures.LoadSprite(ADDRESS), pictures.LoadSprite(ADDRESS)];

        Picture first = Await(loads[0])!;
        Assert.Equal((4, 2), (first.Width, first.Height));
        Assert.Same(first, Await(loads[1]));
        Assert.Single(network.Requests);
    }

    [Fact]
    public void KeepTheReplacementWhileAPictureCannotBeLoaded()
    {
        Picture other = Picture.Decode(Png())!;
        network.Answer = _ => FaultyNetwork.Reply(HttpStatusCode.OK, "no picture at all");
        Assert.Same(other, Await(pictures.LoadSprite(ADDRESS, other)));
        Assert.Same(other, Await(pictures.LoadSprite("", other)));

        network.Answer = _ => new HttpResponseMessage { Content = new ByteArrayContent(Png()) };
        Assert.NotSame(other, Await(pictures.LoadSprite(ADDRESS, other)));
    }

    [Fact]
    public void FetchAPictureThatTheGameDoesntHave()
    {
        game.ExpectsErrors = true;
        network.Answer = _ => new HttpResponseMessage { Content = new ByteArrayContent(Png()) };
        Picture? picture = Await(pictures.LoadSprite(new Dictionary<string, object?> { ["image_address"] = "new", ["image_url"] = ADDRESS }));
        Assert.Equal(4, picture?.Width);
    }

    private static byte[] Png()
    {
        using var bitmap = new SKBitmap(4, 2);
        using SKData data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    private T Await<T>(Task<T> task)
    {
        game.RunUntil(() => task.IsCompleted, 70f);
        return task.GetAwaiter().GetResult();
    }
}
