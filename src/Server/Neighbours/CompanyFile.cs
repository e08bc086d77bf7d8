namespace Kestrane.Server;

/// <summary>How neighbours become friends.</summary>
/// <param name="EnoughFriends">With this many friends, a player gets no more requests from neighbours.</param>
/// <param name="OpenRequests">With this many open requests, a player gets no more.</param>
/// <param name="ShortestThought">Seconds before a neighbour answers.</param>
internal sealed record CompanyFile(int EnoughFriends, int OpenRequests, int LevelsAway, int ShortestThought, int LongestThought);
