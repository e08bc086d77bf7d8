using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed partial class ContentShould : IDisposable
{
    private readonly PlayedBoard game = new();

    public void Dispose() => game.Dispose();

    /// <summary>For an unknown name the game shows nothing or a wrong picture: a player would win gold and see a bubble.</summary>
    [Fact]
    public void NameOnlyPicturesAndItemsThatTheGameHas()
    {
        Tolvik.Catalog catalog = game.Models.Catalog;
        Dictionary<string, string> settings = game.Models.TitleData.Data!;

        // A missing picture is logged as an error, which fails the test.
        foreach (string text in settings.Values.Concat(catalog.Items.Select(item => item.CustomData ?? "")))
            foreach (Match picture in PictureName().Matches(text))
                game.Host.Assets.GetPicture(picture.Groups[1].Value);
        foreach (Neighbour neighbour in game.Server.Get<Content>().Get<List<Neighbour>>("neighbours"))
            game.Host.Assets.GetPicture(neighbour.Avatar);

        HashSet<string> onReels = [.. game.Host.Scenes.FindAll<Slot>()[0].slotItem.Select(item => item.id)];
        HashSet<string> shownByEvents =
        [
            .. from known in game.Server.Get<TimedEvents>().All
               from image in known.Template["art"]?["images"]?.AsArray() ?? []
               select (string)image!["id"]!,
        ];
        Assert.All(game.Models.Collectables.GetCollectables().Values, treasure => Assert.True(
            onReels.Contains(treasure.Name) || shownByEvents.Contains(treasure.Id), $"No reel has a picture for {treasure.Id}"));

        Assert.Subset(
            game.Host.Assets.Load<EnvironmentData>("EnvironmentData").Result!.SpecialEnvironmentAssets.Select(piece => piece.Address).ToHashSet(),
            game.Models.TitleData.GetDeserializedValue<EnvironmentEvents>("environment_special_events")!.events
                .SelectMany(feast => feast.assetsAddress).ToHashSet());

        // The game knows cards only once the album has opened, and only the server knows repair tickets.
        Assert.All(game.Server.Get<Server.Catalog>().Items.Where(item => item.ItemId is not ("joker_card_bundle" or "postcard_repair")), item =>
            Assert.Equal(item.Bundle.BundledItems.Count, catalog.Find(item.ItemId)!.BundleItems.Count));
        Assert.All(catalog.Items.SelectMany(item => item.BundleItems).OfType<GiftBundle>(), gift => Assert.Equal("Gift", gift.Id));
    }

    /// <summary>A building without a place on the island would make the island impossible to finish.</summary>
    [Fact]
    public void OfferTheBuildingsThatEachIslandHas()
    {
        var islands = game.Host.Assets.Load<IslandsInfo>("EnvironmentData/IslandsInfo").Result!;
        Assert.All(Enumerable.Range(1, islands.Count - 1), level =>
        {
            IslandInfo island = islands.FindByLevel(level)!;
            var view = (IslandItemsHolder)game.Host.Scenes.Active.Add(
                game.Host.Assets.Load<ILayout<Component>>("Islands/" + island.AssetsName).Result!);
            Assert.Equal(view.islandItems.Count, game.Server.Get<IslandStores>()[level].Items.Count);
        });
    }

    [GeneratedRegex("\"image_(?:address|url)\":\"([^\"]+)\"")]
    private static partial Regex PictureName();
}
