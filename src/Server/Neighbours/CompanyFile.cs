namespace Kestrane.Server;

/// <summary>How neighbours become friends.</summary>
/// <param name="EnoughFriends">With so many, nobody asks any more.</param>
/// <param name="OpenRequests">Nor while so many wait for an answer.</param>
/// <param name="ShortestThought">Seconds before a neighbour answers.</param>
internal sealed record CompanyFile(int EnoughFriends, int OpenRequests, int LevelsAway, int ShortestThought, int LongestThought);
