namespace Kestrane.Ombrix;

/// <summary>The last game ended before the player had seen what full sets have brought.</summary>
[Asset(ID)]
internal sealed class AlbumPrizeLeftLayout : RewardLayout<RewardClaimPopup>
{
    public const string ID = "albumPrizeLeftPopup";

    protected override string Title => "Your album has more!";
}
