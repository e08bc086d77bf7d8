namespace Kestrane.Platform;

/// <param name="UserStatus">See <see cref="AgeSignalsUserStatusConstants"/>.</param>
/// <param name="AgeLower">The user is at least that old, as far as it is known.</param>
public readonly record struct AgeSignalsResult(int? UserStatus, int? AgeLower);
