namespace Kestrane.Rules;

/// <summary>What players have when the first tutorial begins.</summary>
public static class TutorialStart
{
    /// <summary>
    /// Adds the script's amount to the player's own. Its energy and coins replace the player's, which are meant for those who begin without
    /// the tutorial.
    /// </summary>
    public static long Balance(string code, long own, long given) => code is Currencies.STEPS or Currencies.COINS ? given : own + given;
}
