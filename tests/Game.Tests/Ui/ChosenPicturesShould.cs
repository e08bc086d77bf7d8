using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Ui;

/// <summary>The content can choose pictures for views. Some of them come from the web, and some don't exist.</summary>
public sealed class ChosenPicturesShould : IDisposable
{
    private readonly PictureHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>The content chooses pictures for an event's badge, its entry popup, its currency in flight, and its scene.</summary>
    [Fact]
    public void BeShownInEveryViewOfAnEvent()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-31T08:30:00Z", events: ["ZezezeRovudiriz"],
            wrapTransport: network.Wrap, content: new()
            {
                ["mine"] = $$"""
                    { "art": { "images": [
                        { "id": "badge", "image_url": "{{host.Find("31")}}" }, { "id": "popup_image", "image_url": "{{host.Find("32")}}" },
                        { "id": "popup_panel", "image_url": "{{host.Find("33")}}" }, { "id": "popup_scene", "image_url": "{{host.Find("none")}}" },
                        { "id": "currency_sprite", "image_url": "{{host.Find("34")}}" },
                        { "id": "transition_title", "image_url": "{{host.Find("36")}}" }, { "id": "transition_bg", "image_url": "{{host.Find("35")}}" }
                    ] } }
                    """
            });
        Sticker badge = game.Router.Find<Sticker>("ZezezeRovudirizBadge")!;
        game.RunUntil(() => Widths(badge)["badge"] == 31);

        GaePopup? entry = null;
        game.GoOn(() => entry != null || !game.Router.popUps.HasEventsInStack(), popup => (entry = popup as GaePopup) != null ? popup.close : null);
        if (entry == null)
        {
            game.Click(badge);
            game.RunUntil(() => (entry = game.Router.popUps.FindShown<GaePopup>()) != null);
        }
        Dictionary<string, int?> popup = Widths(entry!);
        Assert.Equal((32, 33, 34), (popup["popup_image"], popup["popup_panel"], popup["currency_sprite"]));
        Assert.Equal(game.Host.Assets.GetPicture("pageMine"), Find(entry!, "popup_scene").Sprite);

        GrantablePrize tools = game.Router.prizeGranter.FindGrantablePrize("DM")!;
        Assert.Equal(34, Widths((PoolableSpriteRenderer)tools.GetParticle(isSwarm: false)!.poolManage.GetFromPool()!)[""]);

        if (!entry!.SceneObject.IsActiveInScene)
            game.Click(badge);
        game.GoOn(
            () => game.Host.Scenes.Find<EventCanvas>() is { controls.IsInteractable: true }, front => front is GaePopup known ? known.play : null);
        EventCanvas canvas = game.Host.Scenes.Find<EventCanvas>()!;
        Assert.Equal(34, Widths(canvas)["currency_sprite"]);
        Dictionary<string, int?> clouds = Widths(game.Router.transitions.GetTransitionCanvas(canvas.SceneObject.Scene.Name));
        Assert.Equal((35, 36), (clouds["transition"], clouds["transition_title"]));

        // Each missing picture is reported once, for the authors of the content.
        game.Await(EventsManager.Instance.SendBatchedEventsNow());
        string sent = string.Concat(network.Requests.Select(request => request.Body));
        Assert.Equal(2, sent.Split("LoadSpriteFromUrl_HttpRequestException").Length);
        Assert.Contains("none.png", sent);
    }

    [Fact]
    public void NotDelayTheBadgeThatTheyAreFor()
    {
        using var game = new HeadlessGame(typeof(Sticker).Assembly);
        Sticker badge = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new StickerLayout());
        Picture? own = Find(badge, "badge").Sprite;
        badge.Hide();
        Render("http://127.0.0.1:1/nobody.png");
        Assert.True(badge.SceneObject.IsActive);
        game.Run(60f);
        Assert.Equal(own, Find(badge, "badge").Sprite);

        Render(host.Find("31"));
        game.RunUntil(() => Widths(badge)["badge"] == 31);
        Render("");
        Assert.Equal(own, Find(badge, "badge").Sprite);

        void Render(string url)
        {
            List<Dictionary<string, object?>> images = [new() { ["id"] = "badge", ["image_url"] = url }];
            badge.Render(new() { ["id"] = "duel", ["dynamicImages"] = images });
        }
    }

    /// <summary>A picture record applies to the event's canvas and the world behind it, but not to a card, which has a record of its own.</summary>
    [Fact]
    public void BeFoundInTheWorldBehindACanvasToo()
    {
        using var game = new HeadlessGame(typeof(Sticker).Assembly);
        Scene scene = game.Host.Scenes.Active;
        Canvas canvas = scene.AddCanvas("Canvas").With<Canvas>();
        canvas.controls = canvas.With<CanvasGroup>();
        canvas.popUps = canvas.Area().With<Popups>();
        Image sign = canvas.Image("gift").PictureId("goal"), other = canvas.Area().With<Card>().Image("gift").PictureId("goal");
        Transform world = scene.Add<Transform>();
        var shared = new Material();
        MeshView flag = world.Mesh(new Mesh(), shared).PictureId("goal"), neighbour = world.Mesh(new Mesh(), shared);
        Particles sparks = world.Particles("star", burst: 3).PictureId("goal");
        Cover cover = world.Cover(side: 1f).PictureId("goal");
        Assert.False(cover.SceneObject.IsActive);

        game.Await(canvas.ShowPictures([new() { ["id"] = "goal", ["image_address"] = "cake" }]));
        Picture cake = game.Host.Assets.GetPicture("cake"), gift = game.Host.Assets.GetPicture("gift");
        Assert.True(cover.SceneObject.IsActive);
        Assert.Equal(
            [cake, gift, cake, null, cake], [sign.Picture, other.Picture, flag.Material.Texture, neighbour.Material.Texture, sparks.Picture]);

        game.Await(canvas.ShowPictures([]));
        Assert.Equal([gift, null], [sign.Picture, flag.Material.Texture]);
        Assert.False(cover.SceneObject.IsActive);
    }

    /// <summary>A panel from the web with twice the resolution is stretched like the game's own.</summary>
    [Fact]
    public void KeepTheCornersOfPanels()
    {
        using var game = new HeadlessGame(typeof(Sticker).Assembly);
        PopUp popup = game.Host.Scenes.Active.AddCanvas("Canvas").With<PopUp>();
        Image panel = popup.Image("card").PictureId("panel"), thing = popup.Image("gift").PictureId("thing");
        Picture own = panel.Picture!, fine = game.Host.Assets.GetPicture("gift").Cut(0, 0, own.Width * 2, own.Height * 2);
        game.Await(popup.ShowPictures([new() { ["id"] = "panel", ["imageSprite"] = fine }, new() { ["id"] = "thing", ["imageSprite"] = fine }]));
        Assert.Equal(own.Border.Left, panel.Picture!.Border.Left, 0.01f);
        Assert.Same(fine, thing.Picture);
    }

    [Theory]
    [InlineData("Hover")]
    [InlineData("Swing")]
    [InlineData("Hop")]
    public void MoveAsTheContentSays(string movement)
    {
        using var game = new HeadlessGame(typeof(Sticker).Assembly);
        PopUp popup = game.Host.Scenes.Active.AddCanvas("Canvas").With<PopUp>();
        Rect area = popup.Area().AnimationId("balloons");
        game.Await(popup.ShowPictures([new() { ["id"] = "balloons", ["address"] = "Movements/" + movement }]));
        game.Run(0.5f);
        Assert.NotEqual((Vector2.Zero, Vector3.Zero), (area.AnchoredPosition, area.Transform.LocalAngles));
    }

    /// <summary>Authors of content find the places for their pictures only in this list.</summary>
    [Fact]
    public void HaveAllTheirPlacesInTheListForAuthors()
    {
        string root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "Furrowmint.slnx")))
            root = Path.GetDirectoryName(root)!;

        string game = Path.Combine(root, "src", "Game"), list = Path.Combine(root, "src", "Server", "Content", "pictures.md");
        string[] places =
        [
            .. from file in Directory.GetFiles(game, "*.cs", SearchOption.AllDirectories)
               from id in FindIds().Matches(File.ReadAllText(file))
               let place = Path.ChangeExtension(Path.GetRelativePath(game, file), null).Replace('\\', '/')
               where place != $"Ui/Images/{nameof(PicturePlaces)}"
               select $"| {(id.Groups["id"].Value is { Length: > 0 } name ? $"`{name}`" : "the first one")} | {place} |",
        ];
        places = [.. places.Distinct().Order(StringComparer.Ordinal)];
        string[] lines = File.ReadAllLines(list),
            known = [.. lines.Where(line => line.StartsWith("| `", StringComparison.Ordinal) || line.StartsWith("| the", StringComparison.Ordinal))];
        if (known.ToHashSet().SetEquals(places))
            return;

        File.WriteAllLines(list, [.. lines.Except(known), .. places]);
        Assert.Fail($"{list} was outdated, and has been written again. Commit it.");
    }

    private static DynamicImage Find(Component view, string id) => view.SceneObject.FindPlaces<DynamicImage>().First(place => place.Id == id);

    private static Dictionary<string, int?> Widths(Component view) => view.SceneObject.FindPlaces<DynamicImage>()
        .GroupBy(place => place.Id).ToDictionary(same => same.Key, same => same.First().Sprite?.Width);

    private static Regex FindIds() => new(@"\.(?:Picture|Animation)Id\(""(?<id>\w*)""|pictureId: ""(?<id>\w*)""");

    private sealed class Canvas : EventCanvas;
}
