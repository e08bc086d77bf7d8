namespace Kestrane.Tarnhold;

public readonly record struct PillarBucketEntry(PillarBucketTheme theme, string bucketId);
