using Microsoft.Extensions.Hosting;

namespace Kestrane.Server;

/// <summary>
/// Leaves process signals such as Ctrl+C to the program. The default lifetime catches them, so a game that runs the server couldn't be ended.
/// </summary>
internal sealed class QuietLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
