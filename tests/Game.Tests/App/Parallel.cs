using Xunit.Sdk;
using Xunit.v3;

// Each test has a game and a server of its own. The longest classes would otherwise keep one core busy while all others rest.
[assembly: Parallelization(Mode = ParallelMode.All)]
