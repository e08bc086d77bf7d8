namespace Kestrane.Server;

/// <param name="Size">The number of friends in a round.</param>
/// <param name="RewardLevel">The level that an invited friend has to reach.</param>
/// <param name="Address">The beginning of invitation links.</param>
/// <param name="Bucket">The list of rewards in the catalog that applies, if there are several.</param>
/// <param name="Images">Pictures for the popup and the badge that replace the game's own.</param>
internal sealed record InvitesFile(
    int Size, int RewardLevel, string Address, string Title, string Message, string Bucket = "0", List<Dictionary<string, string>>? Images = null);
