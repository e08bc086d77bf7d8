/*
 * Needs two calls of Act: the first selects the album's tab, the second opens the star exchange if
 * its badge is shown. Both require at least LARGE_PACK blue stars, no turn in progress and no open
 * popup.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Saves the stars of duplicate cards for a large pack.</summary>
internal sealed class TradeStars : IHabit
{
    private const int LARGE_PACK = 120;

    private DateTimeOffset lastVisit;

    public int Place => 46;

    public string? Act(SimulatedPlayer player)
    {
        if (player.EndOfVisit == lastVisit || player.Now >= player.EndOfVisit || player.Player.GetBlueStars() < LARGE_PACK
            || player.Board.IsTurnInProgress
            || player.Router.popUps.OpenPopupsAmount > 0 || !player.Managers.Features.Get<SeasonalAlbumsManager>().IsAvailable())
            return null;

        MenuTab tab = player.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!;
        if (!tab.IsSelected())
        {
            player.Press(tab.clickButton!);
            return "a look at the album";
        }

        // Set only once the tab is selected; if set before, the second call would stop at the
        // first check. A hidden badge then uses up the visit's attempt too.
        lastVisit = player.EndOfVisit;
        if (player.Game.Host.Scenes.Find<CollectionPage>()!.FindStickerItem("star_exchange") is not { badge.IsShown: true } exchange)
            return null;

        player.Press(exchange.clickButton!);
        player.Game.Run(1f);
        return "a look at what stars can buy";
    }
}
