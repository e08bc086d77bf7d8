namespace Kestrane.Platform;

/// <param name="UserStatus">See <see cref="AgeSignalsUserStatusConstants"/>.</param>
/// <param name="AgeLower">The lower limit of the user's age; null if it isn't known.</param>
public readonly record struct AgeSignalsResult(int? UserStatus, int? AgeLower);
