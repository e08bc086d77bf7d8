namespace Kestrane.Tests.App;

/// <summary>For tests that measure the memory of the whole process, which no other tests may use meanwhile.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
