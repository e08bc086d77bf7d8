namespace Kestrane.Ombrix;

/// <summary>What tells these events apart for the eye.</summary>
/// <param name="Dye">The event's colour.</param>
/// <param name="Thing">Picture of what is hit, and the other of what it is hit with.</param>
/// <param name="Sound">Of a hit.</param>
/// <param name="Goal">What has to be done.</param>
/// <param name="Empty">The player has nothing left to hit with.</param>
/// <param name="Source">Where there is more.</param>
public sealed record HitKind(string Title, string Dye, string Thing, string Tool, string Sound, string Goal, string Empty, string Source)
{
    public static readonly HitKind Pinata = new(
        "Pinata party", "Pinata", "pinata", "bat", "pok", "Tap the donkey till it bursts!", "Out of bats!", "Find more on pillars.");

    public static readonly HitKind Chest = new(
        "Hidden chest", "DeepChest", "chestWood", "axe", "knock", "Tap the chest till it gives way!", "Out of axes!", "The mission bar brings more.");

    public static readonly HitKind Jack = new(
        "Jack in the box", "Jack", "gift", "glove", "boing", "Tap Jack till he jumps out!", "Out of gloves!", "Find more on pillars.");
}
