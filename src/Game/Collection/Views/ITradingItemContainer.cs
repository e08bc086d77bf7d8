namespace Kestrane.Ombrix;

/// <summary>The friends to whom a card can be sent, or who can be asked for it.</summary>
public interface ITradingItemContainer
{
    /// <summary>With the friend of the row that was pressed.</summary>
    event Action<Dictionary<string, object?>>? OnSendTapped, OnAskTapped;
    event Action? OnFacebookButtonTapped;

    /// <summary>Also anew, when a row's wish has failed.</summary>
    IEnumerator<Wait> RenderRoutine(TradingItemContainerData data);
    void ClearEvents();
}
