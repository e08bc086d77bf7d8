namespace Kestrane.Ombrix;

/// <param name="IsBrief">Even large amounts only flash up at their counter.</param>
internal sealed record PrizeFlight(Transform? Origin, Transform? Destination, float Delay, bool IsBrief = false);
