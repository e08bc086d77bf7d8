namespace Kestrane.Ombrix;

/// <summary>What tells these events apart for the eye.</summary>
/// <param name="Dye">The event's colour.</param>
/// <param name="Thing">Picture of what is hit, and the other of what it is hit with.</param>
/// <param name="Sound">Of a hit.</param>
/// <param name="Goal">What has to be done.</param>
/// <param name="Empty">The player has nothing left to hit with.</param>
/// <param name="Source">Where there is more.</param>
/// <param name="Done">Nothing is left to be hit.</param>
public sealed record HitKind(
    string Title, string Dye, string Thing, string Tool, string Sound, string Goal, string Empty, string Source, string Done)
{
    public static readonly HitKind Pinata = new(
        "Pinata party", "Pinata", "pinata", "bat", "pok", "Tap the donkey till it bursts!", "Out of bats!", "Find more on pillars.",
        "All donkeys have burst!")
    {
        Rain = [.. Enumerable.Range(1, 9).Select(i => $"Cards/card_3_{i}")],
    };

    public static readonly HitKind Chest = new(
        "Hidden chest", "DeepChest", "chestWood", "axe", "knock", "Tap the chest till it gives way!", "Out of axes!", "The mission bar brings more.",
        "All chests are open!")
    {
        Rain = ["coin", "gem", "coin", "Cards/card_5_9", "coin", "star", "Cards/card_2_1", "gem", "Cards/card_5_4"],
    };

    public static readonly HitKind Jack = new(
        "Jack in the box", "Jack", "gift", "glove", "boing", "Tap Jack till he jumps out!", "Out of gloves!", "Find more on pillars.",
        "Jack is out of all his boxes!")
    {
        Rain = ["Cards/card_4_9", "die", "Cards/card_4_2", "balloon", "Cards/card_8_5", "Cards/card_4_3", "Cards/card_7_2", "star", "Cards/card_7_5"],
    };

    /// <summary>Pictures of what comes out.</summary>
    public IReadOnlyList<string> Rain { get; private init; } = [];
}
