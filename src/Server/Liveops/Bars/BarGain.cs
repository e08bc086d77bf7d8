using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The result of adding points to a bar.</summary>
/// <param name="Total">The bar's points after the gain.</param>
/// <param name="Points">The added points.</param>
/// <param name="Stops">The prizes of each goal that was reached, in order. They have been paid already.</param>
/// <param name="Bar">The bar after the gain.</param>
internal sealed record BarGain(int Total, int Points, List<List<PrizeBundle>> Stops, MissionHandler Bar);
