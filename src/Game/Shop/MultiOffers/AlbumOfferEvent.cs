namespace Kestrane.Tarnhold;

/// <summary>How far somebody has come who gives away what was saved for long.</summary>
public enum AlbumOfferEvent
{
    PurchaseClicked = 0,

    /// <summary>She can pay, and is asked whether she means it.</summary>
    ConfirmPopupOpened,
    Purchased,
    PurchaseCanceled,
}
