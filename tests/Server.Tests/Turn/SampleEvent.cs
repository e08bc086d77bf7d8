namespace Kestrane.Server.Tests;

/// <summary>An event that is open to the players whom a test names.</summary>
internal sealed class SampleEvent : IOutcomeSource
{
    public const string TREASURE = "facebook_like_reward_bundle";

    private const string DOCUMENT = "sample_event";

    public static void Open(PlayerSession player, bool isOpen) => player.Write(DOCUMENT, isOpen);

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => player.Read<bool>(DOCUMENT)
        ? new Dictionary<string, double> { [TREASURE] = 4, ["Attack"] = 2, ["Steal"] = 0.5 }
        : new Dictionary<string, double>();
}
