namespace Kestrane.Ombrix;

/// <summary>What the entry popup of an event shows.</summary>
public sealed class EntryPopupViewModel
{
    /// <summary>The player has to go on from here.</summary>
    public bool hideCloseButton { get; set; }

    /// <summary>Only "no" hides the bar.</summary>
    public bool? showProgressBar { get; set; }

    /// <summary>Nothing for events without one.</summary>
    public IReadOnlyDictionary<string, object?>? grandPrizes { get; set; }

    /// <summary>See <see cref="Tarnhold.GaeBarHandler.FillGaeDataForGaeBar"/>.</summary>
    public required IReadOnlyDictionary<string, object?> gaeData { get; set; }

    public ConsecutiveEventViewData consecutiveEventViewData { get; set; }
}
