namespace Kestrane.Server;

/// <summary>
/// Asks the network behind a social account whether it has issued a token. This server reaches none, and confirms only the tokens of its own
/// accounts (see <see cref="SignIns"/>): by any other, an account can be linked, but earns nothing.
/// </summary>
public delegate bool SocialTokenCheck(string token);
