using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>What points have brought on a bar.</summary>
/// <param name="Total">All points now.</param>
/// <param name="Points">Those that have come.</param>
/// <param name="Stops">The prizes of each goal that was reached, in order; they have been paid.</param>
/// <param name="Bar">The bar after it.</param>
internal sealed record BarGain(int Total, int Points, List<List<PrizeBundle>> Stops, MissionHandler Bar);
