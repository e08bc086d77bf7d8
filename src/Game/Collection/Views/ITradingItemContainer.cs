using Kestrane.Engine;

namespace Kestrane.Ombrix;

/// <summary>The friends to whom a card can be sent, or who can be asked for it.</summary>
public interface ITradingItemContainer
{
    /// <summary>With the friend of the row. The row stays as it was until the task has ended; false gives it back to the player.</summary>
    Func<Dictionary<string, object?>, Task<bool>>? OnSendTapped { get; set; }
    Func<Dictionary<string, object?>, Task<bool>>? OnAskTapped { get; set; }
    Action? OnFacebookButtonTapped { get; set; }

    IEnumerator<Wait> RenderRoutine(TradingItemContainerData data);
}
