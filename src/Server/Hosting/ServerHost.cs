using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>A running game server, in its own program or inside the game's.</summary>
public sealed class ServerHost : IAsyncDisposable
{
    private const int MAX_REQUEST_BYTES = 8 * 1024 * 1024;
    private const int MAX_REQUEST_LINE_BYTES = 32768;

    private readonly WebApplication app;

    private ServerHost(WebApplication app, Database database, Uri address, string key)
    {
        this.app = app;
        Database = database;
        Address = address;
        Key = key;
    }

    /// <summary>Where it listens, on the loopback address only.</summary>
    public Uri Address { get; }

    /// <summary>What a login has to show.</summary>
    public string Key { get; }

    internal Database Database { get; }

    public static async Task<ServerHost> Start(ServerOptions options)
    {
        Secrets secrets = Secrets.Load(options.DataFolder);
        if (!string.IsNullOrEmpty(options.Key))
            secrets = secrets with { ServerKey = options.Key };

        WebApplication app = Build(options.Port);
        var database = new Database(Path.Combine(options.DataFolder, "furrowmint.db"));
        var features = new Features(secrets, database, new Content(options.ContentFolder));
        features.Add(typeof(Features), features);
        features.Add(typeof(TimeProvider), options.Clock);

        app.Use(new Errors(app.Services.GetRequiredService<ILogger<Errors>>()).Catch);
        features.Get<LoginEndpoints>().Map(app);
        features.Get<ProcedureEndpoint>().Map(app);
        await app.StartAsync();

        string address = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single();
        return new ServerHost(app, database, new Uri(address), secrets.ServerKey);
    }

    /// <summary>Lets running calls end, then closes the file.</summary>
    public async ValueTask DisposeAsync()
    {
        await app.StopAsync();
        await app.DisposeAsync();
        await Database.DisposeAsync();
    }

    private static WebApplication Build(int port)
    {
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore();
        builder.Logging.SetMinimumLevel(LogLevel.Warning).AddSimpleConsole();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MAX_REQUEST_BYTES;
            // The login token travels in the socket's address.
            kestrel.Limits.MaxRequestLineSize = MAX_REQUEST_LINE_BYTES;
            kestrel.Listen(IPAddress.Loopback, port);
        });
        return builder.Build();
    }
}
