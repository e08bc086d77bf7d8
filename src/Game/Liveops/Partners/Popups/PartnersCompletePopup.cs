namespace Kestrane.Ombrix;

/// <summary>Shows what all houses together have brought.</summary>
public sealed class PartnersCompletePopup : PopUp
{
    [SceneData] internal PrizePanel grandPrize = null!;
}
