namespace Kestrane.Server;

/// <summary>How neighbours become friends.</summary>
/// <param name="FirstFriends">So many come by themselves.</param>
/// <param name="EnoughFriends">With so many, nobody asks any more.</param>
/// <param name="OpenRequests">Nor while so many wait for an answer.</param>
/// <param name="ShortestThought">Seconds before a neighbour answers.</param>
internal sealed record CompanyFile(
    int FirstFriends, int EnoughFriends, int OpenRequests, int LevelsAway, int ShortestThought, int LongestThought);
