namespace Kestrane.Ombrix;

public sealed class EntryPopupViewModel
{
    /// <summary>The popup can't be closed, only left for the event.</summary>
    public bool hideCloseButton { get; set; }

    /// <summary>Only false hides the bar; null shows it.</summary>
    public bool? showProgressBar { get; set; }

    /// <summary>Null for events without grand prizes.</summary>
    public IReadOnlyDictionary<string, object?>? grandPrizes { get; set; }

    /// <summary>See <see cref="Tarnhold.GaeBarHandler.FillGaeDataForGaeBar"/>.</summary>
    public required IReadOnlyDictionary<string, object?> gaeData { get; set; }

    public ConsecutiveEventViewData consecutiveEventViewData { get; set; }
}
