namespace Kestrane.Tolvik;

public sealed record BucketResultList(List<BucketResult>? Items);
