namespace Kestrane.Server;

/// <param name="Size">Rewards in a round.</param>
/// <param name="RewardLevel">How far a friend has to come.</param>
/// <param name="Address">What a link begins with.</param>
/// <param name="Images">Of the popup and the badge, where they aren't the game's own.</param>
internal sealed record InvitesFile(
    int Size, int RewardLevel, string Address, string Title, string Message, List<Dictionary<string, string>>? Images = null);
