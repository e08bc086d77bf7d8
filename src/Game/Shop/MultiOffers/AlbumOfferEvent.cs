namespace Kestrane.Tarnhold;

/// <summary>The steps of an exchange in which the player spends currency that was saved for long. Used in reports.</summary>
public enum AlbumOfferEvent
{
    PurchaseClicked = 0,

    /// <summary>The player can afford the section, and is asked for confirmation.</summary>
    ConfirmPopupOpened,
    Purchased,
    PurchaseCanceled,
}
