using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Starts a completed album again.</summary>
internal sealed class BeginAlbumAnew : IHabit
{
    public int Place => 45;

    public string? Act(SimulatedPlayer player)
    {
        SeasonalAlbumsManager albums = player.Managers.Features.Get<SeasonalAlbumsManager>();
        if (player.Now >= player.EndOfVisit || player.Board.IsTurnInProgress || !albums.IsAvailable() || !albums.AllowUserToReCompleteAlbum()
            || !player.Managers.Features.Get<CardsCollection>().IsAllSetsCompleted())
            return null;

        MenuTab tab = player.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!;
        if (!tab.IsSelected())
        {
            player.Press(tab.clickButton!);
            return "a look at the album";
        }

        player.Press(player.Game.Host.Scenes.Find<CollectionPage>()!.reCompleteButton);
        player.Game.Run(1f);
        return "a new beginning of the album";
    }
}
