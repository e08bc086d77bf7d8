using Kestrane.Ombrix;
using Kestrane.Tests.Raids;

namespace Kestrane.Tests.Social;

public class FacesShould
{
    /// <summary>The profile opens over the raid, which goes on when the player has closed it.</summary>
    [Fact]
    public void OpenDuringARaid()
    {
        using var board = new RaidingBoard();
        StealMiniGame steal = board.GoStealing();
        board.Click(steal.avatarCard.face);
        board.RunUntil(board.Sees<AvatarPopup>);
        board.Run(0.7f);
        var popup = board.Find<AvatarPopup>();
        Assert.Equal((steal.avatarCard.name.Text, default), (popup.playerName.Text, popup.avatarCard.Rect.AnchoredPosition));

        board.Click(popup.close!);
        board.Run(0.5f);
        board.OpenChests(steal);
        board.GoHome(steal);
        board.AssertEqualBooks();
    }
}
