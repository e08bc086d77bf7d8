using System.Net;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class MetadataManagerShould : IDisposable
{
    private readonly FaultyNetwork network = new();
    private readonly PlayedGame game;

    public MetadataManagerShould() => game = new PlayedGame(network.Wrap);

    public void Dispose() => game.Dispose();

    [Fact]
    public void KeepTheCommonSettingsWhenThePlayerHasNone()
    {
        Reply("GetMetadataOverrides", "null");

        Metadata metadata = game.Await(new MetadataManager(game.Client).GetMetadata());

        Assert.True(metadata.title_data.ContainsKey("max_energy"));
        Assert.NotEmpty(metadata.catalog);
        Assert.Empty(metadata.vc_multipliers_config!.VCMultipliers);
    }

    [Fact]
    public void PreferThePlayersOwnSettingsToTheCommonOnes()
    {
        Reply("GetStaticMetadata", """{"title_data":{"a":"1","b":"2"},"catalog":[]}""");
        Reply("GetMetadataOverrides", """
            {"title_data":{"b":"3","c":"4"},
             "vc_multipliers_config":{"VCMultipliers":{"m":{"CN":{"-1":1,"5":2},"GM":{"-1":7}}}},
             "segmented_vc_multipliers":{"VCMultipliers":{"m":{"CN":{"-1":1.5}},"n":{"CN":{"-1":9}}}}}
            """);

        Metadata metadata = game.Await(new MetadataManager(game.Client).GetMetadata());

        Assert.Equal("""{"a":"1","b":"3","c":"4"}""", Json.Write(metadata.title_data));
        Assert.Equal("""{"m":{"CN":{"-1":1.5},"GM":{"-1":7}},"n":{"CN":{"-1":9}}}""",
            Json.Write(metadata.vc_multipliers_config!.VCMultipliers));
    }

    private void Reply(string procedure, string payload)
    {
        Func<HttpRequestMessage, HttpResponseMessage?> others = network.Answer;
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("/" + procedure)
            ? FaultyNetwork.Reply(HttpStatusCode.OK, Json.Write(new { id = procedure, payload }))
            : others(request);
    }
}
