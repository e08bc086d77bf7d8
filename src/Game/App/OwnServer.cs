extern alias server;

using Kestrane.Tolvik;
using server::Kestrane.Server;

namespace Kestrane.Tarnhold;

/// <summary>The game's own server, for players without a shared one. It runs in this process, with its database in the data folder.</summary>
internal sealed class OwnServer(string dataFolder, GameHost game, DeveloperOrders? orders = null, string? contentFolder = null) : IAsyncDisposable
{
    private Task<ServerHost>? start;

    /// <summary>Begins to start the server while the window opens.</summary>
    public Task Begin() => start ??= Launch();

    /// <summary>Starts the server and returns its address once it accepts calls. After a failure, the next call tries again.</summary>
    public async Task<ServerEntry> Start()
    {
        // Whatever kept the server from starting ahead may have passed. But damage has to be told, and some is found only once.
        if (start is { IsFaulted: true, Exception.InnerException: not DamagedDatabaseException })
            start = null;

        start ??= Launch();
        game.HoldClockFor(start);
        ServerHost running;
        try
        {
            running = await start;
        }
        catch (DamagedDatabaseException damage)
        {
            start = null;
            throw new DamagedProgressException(damage.Message, damage.LastCopy, () => Task.Run(damage.GoOnFromLastCopy), damage);
        }
        catch (Exception reason) when (reason is BrokenContentException or UnfitFolderException)
        {
            throw new StartRefusedException(reason.Message, reason);
        }

        return new ServerEntry(Host.production, running.Address.Host, running.Key, running.Address.Port, ssl: false);
    }

    private Task<ServerHost> Launch()
    {
        bool hasTrialMoney = orders?.HasTrialMoney == true;
        var options = new ServerOptions
        {
            DataFolder = dataFolder,
            Log = new ServerLog(game),
            IsForDevelopers = orders != null,
            TakesTrialMoney = hasTrialMoney,
            HasLoyaltyProgram = hasTrialMoney,
        };
        if (contentFolder != null)
            options = options with { ContentFolder = contentFolder };
        string device = DeviceInfoProvider.GetDeviceIdentifier(game.Preferences);
        return Task.Run(() => Start(options, device));
    }

    private static async Task<ServerHost> Start(ServerOptions options, string device)
    {
        ServerHost server = await ServerHost.Start(options);
        await server.Recognize(device);
        return server;
    }

    public async ValueTask DisposeAsync()
    {
        if (start == null)
            return;

        // The window may be closed before a start fails, which nobody needs to hear then.
        await start.WhenOver();
        if (start.IsCompletedSuccessfully)
            await (await start).DisposeAsync();
    }
}
