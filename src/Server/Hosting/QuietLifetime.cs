using Microsoft.Extensions.Hosting;

namespace Kestrane.Server;

/// <summary>Leaves the signals to the program: the usual lifetime takes them, and a game around the server couldn't be ended.</summary>
internal sealed class QuietLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
