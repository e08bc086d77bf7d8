using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// Shows the bet in the look of its type. A click asks for the next bet. A locked button says from which level on bets can be chosen.
/// </summary>
public sealed class BetButton : Interactable
{
    [SceneData] internal Image background = null!;
    [SceneData] internal Picture regular = null!, mid = null!, super = null!, boosted = null!;
    [SceneData] internal Color regularColor, midColor, superColor, boostedColor;
    [SceneData] internal Label text = null!;
    [SceneData] internal Label? lockText;
    [SceneData] internal string unlockstr = "{0}", lockstr = "{0}";

    public readonly SceneEvent OnRegularBet = new(), OnMidBet = new(), OnSuperBet = new(), OnBoostedBet = new();

    /// <summary>Raised when the highest of all bets was reached while a booster is active.</summary>
    public readonly SceneEvent OnMaxBet = new();

    public void Render(Bet bet) => Render(bet.value, (BetTypes)bet.type, bet.StartingLevelAvailable);

    public void Render(int betnumber, BetTypes type, int unlockAt)
    {
        text.Text = string.Format(CultureInfo.InvariantCulture, unlockstr, betnumber);
        lockText?.Text = string.Format(CultureInfo.InvariantCulture, lockstr, unlockAt);

        (SceneEvent happening, background.Picture, Color color) = type switch
        {
            BetTypes.none or BetTypes.regular => (OnRegularBet, regular, regularColor),
            BetTypes.mid => (OnMidBet, mid, midColor),
            BetTypes.boosted => (OnBoostedBet, boosted, boostedColor),
            _ => (OnSuperBet, super, superColor)
        };
        text.Style = text.Style with { Color = color };
        happening.Raise();
    }
}
