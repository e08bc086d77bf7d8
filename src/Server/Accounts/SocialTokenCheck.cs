namespace Kestrane.Server;

/// <summary>
/// Asks the network behind a social account whether it has issued a token. This server reaches none, so by itself it takes
/// every token for invented: an account can be linked by one, but earns nothing.
/// </summary>
public delegate bool SocialTokenCheck(string token);
