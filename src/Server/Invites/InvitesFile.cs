namespace Kestrane.Server;

/// <param name="Size">Rewards in a round.</param>
/// <param name="RewardLevel">The level that an invited friend has to reach.</param>
/// <param name="Address">The beginning of invitation links.</param>
/// <param name="Bucket">Which of the catalog's rewards apply, where it has several lists.</param>
/// <param name="Images">Pictures of the popup and the badge, where they aren't the game's own.</param>
internal sealed record InvitesFile(
    int Size, int RewardLevel, string Address, string Title, string Message, string Bucket = "0", List<Dictionary<string, string>>? Images = null);
