namespace Kestrane.Ombrix;

/// <summary>Shows the grand prize for all houses.</summary>
public sealed class PartnersCompletePopup : PopUp
{
    [SceneData] internal PrizePanel grandPrize = null!;
}
