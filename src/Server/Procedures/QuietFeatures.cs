namespace Kestrane.Server;

/// <summary>
/// Games ask at their start also about what this server doesn't run yet, and may stop where nobody answers. Here they hear that
/// there is nothing. The procedure of a feature that comes takes the call over by itself.
/// </summary>
internal sealed class QuietFeatures
{
    [Procedure("GetCompletedTournament")]
    public string GetNoRecord(PlayerSession _) => "null";

    /// <summary>The program is not available.</summary>
    [Procedure("LoginToLoyalty")]
    public string LogInToLoyalty(PlayerSession _) => """{"status":0}""";
}
