namespace Kestrane.Tests.App;

/// <summary>For tests that measure the memory of the whole process: no others run meanwhile.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
