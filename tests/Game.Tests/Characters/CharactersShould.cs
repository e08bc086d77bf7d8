using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Characters;

public sealed class CharactersShould
{
    [Fact]
    public void ComeFromTheCatalogAndStartWithTwo()
    {
        using var game = new PlayedGame();
        Tarnhold.Metadata metadata = game.Await(new MetadataManager(game.Client).GetMetadata());
        var titles = new TitleData();
        titles.Init(metadata.title_data);
        var catalog = new Catalog(new VCMultipliersData(), game.Host);
        catalog.AddVcHandler(new CurrencyManager("ST"));
        catalog.Init(metadata.catalog);
        catalog.InitializeBundleItems();

        var characters = new Tolvik.Characters(catalog, game.Host);
        game.Await(characters.FetchAll(game.Await(game.Client.GetUserInventory()), titles));

        Assert.Equal(["fox", "bear"], characters.OwnedCharacters.Select(character => character.id));
        Assert.True(characters.Count > 5);
        for (int i = 0; i < characters.Count; i++)
        {
            Assert.NotNull(characters[i].sprite);
            Assert.NotNull(game.Host.Assets.Load<ILayout<Ombrix.Character>>(characters[i].modelAssetName).Result);
        }

        var granted = new List<string>();
        characters.OnCharacterGranted += (character, _) => granted.Add(character.id);
        characters.ById("frog")!.GrantCharacter(FeatureSource.DailyReward);
        Assert.Equal(["frog"], granted);
        Assert.False(characters.ById("frog")!.isLocked);
    }
}
