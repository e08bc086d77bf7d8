namespace Kestrane.Ombrix;

/// <summary>Shows the prizes of full sets that the player hasn't seen, because the game ended too early.</summary>
[Asset(ID)]
internal sealed class AlbumPrizeLeftLayout : RewardLayout<RewardClaimPopup>
{
    public const string ID = "albumPrizeLeftPopup";

    protected override string Title => "Your album has more!";
}
