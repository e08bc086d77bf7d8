using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The answer to a press on the main button for which the player has too little left.</summary>
public abstract partial class SceneVisit<T>
{
    private bool isAnswering;

    /// <summary>
    /// Offers come first. They rest for hours after they were seen, so otherwise the bet is lowered to what is left, or the player is told what
    /// brings more.
    /// </summary>
    /// <param name="offer">Shows the offers, and returns whether there were any.</param>
    /// <param name="count">Counts what is left.</param>
    /// <param name="picture">The picture of what is missing, and <paramref name="more"/> the text about where to get it.</param>
    internal async Task AnswerShortage(Func<Task<bool>> offer, Bet bet, Func<long> count, string picture, string more)
    {
        if (isAnswering)
            return;

        isAnswering = true;
        try
        {
            if (await offer() || !isThere || isLeaving || HasEnded || count() >= bet.value)
                return;

            if (count() >= bet.Smallest)
            {
                bet.Lower(count());
                await Canvas.TellHighestBet(bet.value);
            }
            else if (!await Canvas.TellEmpty(look.Dye, picture, more))
                await Leave("outOfTools");
        }
        finally
        {
            isAnswering = false;
        }
    }
}
