namespace Kestrane.Server;

/// <summary>How much players have to bear.</summary>
/// <param name="FromLevel">Nobody comes before.</param>
/// <param name="FirstHours">Nor in the first hours of a player's life.</param>
/// <param name="VisitMinutes">Nor in the first minutes of a visit.</param>
/// <param name="MinutesBetween">While the player is there.</param>
/// <param name="HoursBetween">While the player is away.</param>
/// <param name="StolenPart">Of the player's coins.</param>
/// <param name="MostStolen">In coin values of the player's level.</param>
internal sealed record PeaceFile(
    int FromLevel, int FirstHours, int VisitMinutes, int MinutesBetween, int HoursBetween, int PerAbsence, int PerDay, int StealsPerDay,
    double StolenPart, int MostStolen);
