namespace Kestrane.Tolvik;

/// <summary>One guess on the way to a grand prize.</summary>
public sealed class Level
{
    /// <summary>There is one thing more to choose from.</summary>
    public const string EXTRA_CUP = "extra_cup";

    /// <summary>What another guess costs after a wrong one, by currency code.</summary>
    public Dictionary<string, long> retry_with_vc { get; set; } = [];

    /// <summary>It can also be had for a look at an advertisement.</summary>
    public bool retry_with_ad { get; set; }

    /// <summary>As they are shown before the guess.</summary>
    public List<Choice> choices { get; set; } = [];

    /// <summary>Empty for an ordinary one, or <see cref="EXTRA_CUP"/>.</summary>
    public string milestone { get; set; } = "";

    /// <summary>For gems or a postcard. Where it can't, a wrong guess takes nothing.</summary>
    public bool CanBeGuessedAgain() => retry_with_vc.ContainsKey(Currencies.GEMS) || retry_with_ad;
}
