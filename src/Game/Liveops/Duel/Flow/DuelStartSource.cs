namespace Kestrane.Tarnhold;

/// <summary>How a duel was started, for reports.</summary>
public static class DuelStartSource
{
    public const string AUTO_FIRST_DUEL = "auto_first_duel";
    public const string CONTINUE_NO_REST = "continue_no_rest";
    public const string BADGE_TAP = "badge_tap";
}
