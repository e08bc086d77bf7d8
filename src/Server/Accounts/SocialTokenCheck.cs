namespace Kestrane.Server;

/// <summary>
/// Asks the network behind a social account whether it has issued a token. This server reaches no such network, and confirms only the tokens
/// of its own accounts (see <see cref="SignIns"/>). Other tokens count for nothing.
/// </summary>
public delegate bool SocialTokenCheck(string token);
