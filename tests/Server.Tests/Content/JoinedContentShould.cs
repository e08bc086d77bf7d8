namespace Kestrane.Server.Tests;

public sealed class JoinedContentShould : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-content-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void BeOneRecordOutOfAllFeaturesFiles()
    {
        Write("offers.json", """{ "level": 1, "prices": { "CN": 10 }, "items": [{ "id": "a" }] } // why""");
        Write("dice/offers.json", """{ "prices": { "DS": 3 }, "items": [{ "id": "b" }, { "id": "c" }] }""");

        Offers offers = new Content(folder).Get<Offers>("offers");

        Assert.Equal((1, 10, 3), (offers.Level, offers.Prices["CN"], offers.Prices["DS"]));
        Assert.Equal(["a", "b", "c"], offers.Items.Select(item => item.Id));
        // A file in a feature's folder is found by its path.
        Assert.Equal(["prices", "items"], new Content(folder).Get<Dictionary<string, object>>("dice/offers").Keys);
    }

    [Theory]
    [InlineData("""{ "level": 2 }""", "offers/level")]
    [InlineData("""{ "prices": { "CN": 10 } }""", "offers/prices/CN")]
    [InlineData("""{ "prices": [] }""", "offers/prices")]
    [InlineData("""{ "items": [{ "id": "a" }] }""", "offers/items/a")]
    public void NameBothFilesThatSetTheSame(string second, string place)
    {
        Write("offers.json", """{ "level": 1, "prices": { "CN": 10 }, "items": [{ "id": "a" }] }""");
        Write("dice/offers.json", second);

        string message = Assert.Throws<InvalidDataException>(() => new Content(folder).Get<Offers>("offers")).Message;
        Assert.Equal($"{place} is set in offers.json and in {Path.Combine("dice", "offers.json")}", message);
    }

    /// <summary>With a duplicate key the second value would silently win.</summary>
    [Theory]
    [InlineData("""{ "level": 1, "level": 2 }""")]
    [InlineData("""{ "level": "one" }""")]
    [InlineData("""{ "level": """)]
    public void NameTheFileThatIsWrong(string text)
    {
        Write("dice/offers.json", text);
        Assert.Contains(
            Path.Combine("dice", "offers.json"), Assert.Throws<InvalidDataException>(() => new Content(folder).Get<Offers>("offers")).Message);
    }

    private void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private sealed record Offers(int Level, Dictionary<string, int> Prices, List<Offers.Item> Items)
    {
        public sealed record Item(string Id);
    }
}
