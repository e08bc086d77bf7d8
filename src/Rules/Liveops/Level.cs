namespace Kestrane.Tolvik;

/// <summary>A guess on the way to a grand prize.</summary>
public sealed class Level
{
    /// <summary>The milestone that adds a choice to the guess.</summary>
    public const string EXTRA_CUP = "extra_cup";

    /// <summary>The price of another guess after a wrong one, by currency code.</summary>
    public Dictionary<string, long> retry_with_vc { get; set; } = [];

    /// <summary>The player can also pay for another guess by watching an advertisement.</summary>
    public bool retry_with_ad { get; set; }

    /// <summary>The choices in the order in which they are shown before the guess.</summary>
    public List<Choice> choices { get; set; } = [];

    /// <summary>Empty for an ordinary level, or <see cref="EXTRA_CUP"/>.</summary>
    public string milestone { get; set; } = "";

    /// <summary>Another guess costs gems or an advertisement. Where neither is offered, a wrong guess takes nothing.</summary>
    public bool CanBeGuessedAgain() => retry_with_vc.ContainsKey(Currencies.GEMS) || retry_with_ad;
}
