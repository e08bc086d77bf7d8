namespace Kestrane.Server;

/// <summary>Limits the raids against players.</summary>
/// <param name="FromLevel">Players below this level aren't raided.</param>
/// <param name="FirstHours">Players aren't raided in the first hours after they were created.</param>
/// <param name="FirstRaider">The neighbour who makes the first raid, which shows players the use of shields.</param>
/// <param name="VisitMinutes">Players aren't raided in the first minutes of a visit.</param>
/// <param name="MinutesBetween">The minutes between two raids during a player's visit.</param>
/// <param name="HoursBetween">The hours between two raids while the player is away.</param>
/// <param name="StolenPart">The share of the player's coins that a steal takes.</param>
/// <param name="MostStolen">The most that a steal takes, in coin values of the player's level.</param>
internal sealed record PeaceFile(
    int FromLevel, int FirstHours, string FirstRaider, int VisitMinutes, int MinutesBetween, int HoursBetween, int PerAbsence, int PerDay,
    int StealsPerDay, double StolenPart, int MostStolen)
{
    /// <summary>Returns the file itself.</summary>
    /// <exception cref="InvalidDataException">Steals would take everything, or bring their victims coins.</exception>
    public PeaceFile Checked() =>
        StolenPart is < 0 or > 1 ? throw new InvalidDataException("\"stolenPart\" is 0 to 1: 0.05 for a twentieth of the player's coins")
        : MostStolen < 0 ? throw new InvalidDataException("\"mostStolen\" isn't below 0")
        : this;
}
