/*
 * Fills two labels, which the layout has to assign before Render is called.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Shows both kinds of points that were granted.</summary>
public sealed class LoyaltyPrizePopUp : PopUp
{
    [SceneData] internal Label loyaltyPointsCounter = null!, redeemPointsCounter = null!;

    public void Render(long loyaltyPoints, long redeemPoints)
    {
        // The invariant culture gives plain digits on each computer: 1250 becomes "1250".
        loyaltyPointsCounter.Text = loyaltyPoints.ToString(CultureInfo.InvariantCulture);
        redeemPointsCounter.Text = redeemPoints.ToString(CultureInfo.InvariantCulture);
    }
}
