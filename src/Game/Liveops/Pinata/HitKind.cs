namespace Kestrane.Ombrix;

/// <summary>The pictures, sounds and texts that differ between these events.</summary>
/// <param name="Dye">The event's colour.</param>
/// <param name="Thing">The picture of the toy. <paramref name="Tool"/> is that of the tool that hits it.</param>
/// <param name="Promise">The text of the announcement.</param>
/// <param name="Goal">The text about what to do.</param>
/// <param name="Empty">The text when no tools are left.</param>
/// <param name="Source">The text about where to get more tools.</param>
/// <param name="Done">The text when all toys are open.</param>
public sealed record HitKind(
    string Title, string Dye, string Thing, string Tool, string Sound, string Promise, string Goal, string Empty, string Source, string Done)
{
    public static readonly HitKind Pinata = new(
        "Pinata party", "Pinata", "pinata", "bat", "pok", "The donkey is full of prizes!", "Tap the donkey till it bursts!",
        "Out of bats!", "Find more on pillars.",
        "All donkeys have burst!")
    {
        Rain = [.. Enumerable.Range(1, 9).Select(i => $"Cards/card_3_{i}")],
    };

    public static readonly HitKind Chest = new(
        "Hidden chest", "DeepChest", "chestWood", "axe", "knock", "The chest is full of treasure!", "Tap the chest till it gives way!",
        "Out of axes!", "The harvest bar brings more.",
        "All chests are open!")
    {
        Rain = ["coin", "gem", "coin", "Cards/card_5_9", "coin", "star", "Cards/card_2_1", "gem", "Cards/card_5_4"],
    };

    public static readonly HitKind Jack = new(
        "Jack in the box", "Jack", "gift", "glove", "boing", "Jack's box is full of prizes!", "Tap Jack till he jumps out!",
        "Out of gloves!", "Find more on pillars.",
        "Jack is out of all his boxes!")
    {
        Rain = ["Cards/card_4_9", "die", "Cards/card_4_2", "balloon", "Cards/card_8_5", "Cards/card_4_3", "Cards/card_7_2", "star", "Cards/card_7_5"],
    };

    /// <summary>The text about where to get tools, for players who still have some.</summary>
    public string More => Source.Replace("more", $"{Tool}s", StringComparison.Ordinal);

    /// <summary>Pictures of the things that fall out of the toy.</summary>
    public IReadOnlyList<string> Rain { get; private init; } = [];
}
