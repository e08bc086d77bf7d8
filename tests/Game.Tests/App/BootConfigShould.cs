using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.App;

public sealed class BootConfigShould : IDisposable
{
    private const string CACHE_KEY = "BOOT_CONFIG_CACHE_DATA", OVERRIDE_KEY = "BOOT_CONFIG_OVERRIDE_CACHE_DATA";
    private const string ALL_DEFAULTS =
        """{"allowLiveOpsOverride":false,"age_range":{"ios_enabled":true,"android_enabled":true}"""
            + ""","attribution":{"singular_enabled":true,"appsflyer_enabled":false},"consent_rules":""}""";

    private readonly StartedServer server = new(HeadlessGame.Today);
    private readonly HeadlessGame game = new(typeof(BootConfig).Assembly) { ExpectsErrors = true };

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Theory]
    [InlineData("""{"attribution":{}}""", "", "no yes yes")]
    [InlineData("""{"age_range":null}""", """{"age_range":{"ios_enabled":false}}""", "no yes yes")]
    [InlineData("""{"allowLiveOpsOverride":true}""", """{"age_range":{"android_enabled":false}}""", "yes yes no")]
    [InlineData("""{"allowLiveOpsOverride":true}""", """{"allowLiveOpsOverride":false,"age_range":{"ios_enabled":false}}""", "no no yes")]
    [InlineData("""{"allowLiveOpsOverride":true}""", "[1]", "yes yes yes")]
    [InlineData("""{"allowLiveOpsOverride":true}""", """{"age_range":3}""", "yes yes yes")]
    [InlineData("""{"allowLiveOpsOverride":true}""", """{"age_range":{"ios_enabled":false},"age_range":{}}""", "yes yes yes")]
    public void PreferTheOverrideToTheFetchedSettings(string fetched, string changes, string expected)
    {
        server.Rewrite("configurations/boot_config.json", fetched);
        game.Host.Preferences.SetText(OVERRIDE_KEY, changes);
        Assert.Equal(expected, Describe(Load()));
    }

    [Fact]
    public void UseTheLastSettingsWithoutTheNetworkAndDefaultsWithoutThose()
    {
        server.Rewrite("configurations/boot_config.json", """{"age_range":{"ios_enabled":false}}""");
        Assert.Equal("no no yes", Describe(Load()));

        server.Stop();
        Assert.Equal("no no yes", Describe(Load()));

        game.Host.Preferences.SetText(CACHE_KEY, "{");
        Assert.Equal(ALL_DEFAULTS, Json.Write(Load()));
        Assert.False(game.Host.Preferences.Has(CACHE_KEY));
    }

    [Fact]
    public void KeepTheOverrideOverRestartsUntilItIsRemoved()
    {
        var service = new BootConfigService(server.Address, game.Host);
        var titleData = new TitleData();
        titleData.Init(new Dictionary<string, string> { ["boot_config_override"] = "{}" });
        service.UpdateOverride(titleData);
        Assert.Equal("{}", game.Host.Preferences.GetText(OVERRIDE_KEY));

        titleData.Init([]);
        service.UpdateOverride(titleData);
        Assert.False(game.Host.Preferences.Has(OVERRIDE_KEY));
    }

    private BootConfig Load() => game.Await(new BootConfigService(server.Address, game.Host).GetBootConfig(isProduction: true), 120f);

    private static string Describe(BootConfig config) => string.Join(' ',
        new[] { config.allowLiveOpsOverride, config.age_range.ios_enabled, config.age_range.android_enabled }.Select(isSet => isSet ? "yes" : "no"));
}
