namespace Kestrane.Tolvik;

/// <summary>A level of a guessing game.</summary>
public sealed class Level
{
    /// <summary>The milestone with an additional choice.</summary>
    public const string EXTRA_CUP = "extra_cup";

    /// <summary>The price of another guess after a wrong one, by currency code.</summary>
    public Dictionary<string, long> retry_with_vc { get; set; } = [];

    /// <summary>Whether the player can also watch an advertisement for another guess.</summary>
    public bool retry_with_ad { get; set; }

    /// <summary>The choices in the order in which they are shown before the guess.</summary>
    public List<Choice> choices { get; set; } = [];

    /// <summary><see cref="EXTRA_CUP"/>, or empty for an ordinary level.</summary>
    public string milestone { get; set; } = "";

    /// <summary>Whether the player can guess again after a wrong guess, for gems or an advertisement. If not, a wrong guess loses nothing.</summary>
    public bool CanBeGuessedAgain() => retry_with_vc.ContainsKey(Currencies.GEMS) || retry_with_ad;
}
