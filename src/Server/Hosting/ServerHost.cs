using System.Net;
using Jorn.FileSystem;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>A running game server, either in its own program or inside the game.</summary>
public sealed class ServerHost : IAsyncDisposable
{
    /// <summary>Larger requests are disconnected. Up to this size, a request that is too large gets a proper refusal.</summary>
    private const int MAX_REQUEST_BYTES = 64 * 1024 * 1024;
    private const int MAX_REQUEST_LINE_BYTES = 32768;

    /// <summary>A game that doesn't answer a ping for this long is disconnected.</summary>
    private static readonly TimeSpan keepAlive = TimeSpan.FromSeconds(15);

    /// <summary>
    /// How long the server waits for running calls when it stops. No call takes this long; callers that are still sending are disconnected.
    /// </summary>
    private static readonly TimeSpan longestStop = TimeSpan.FromSeconds(2);

    private readonly WebApplication app;

    private ServerHost(WebApplication app, string key)
    {
        this.app = app;
        Features = app.Services.GetRequiredService<Features>();
        Database = Features.Get<Database>();
        Key = key;
    }

    /// <summary>The server listens on the loopback address only.</summary>
    public Uri Address =>
        new(app.Services.GetRequiredService<IServer>().Features.GetRequiredFeature<IServerAddressesFeature>().Addresses.Single());

    /// <summary>The key that logins need.</summary>
    public string Key { get; }

    internal Features Features { get; }

    internal Database Database { get; }

    public static async Task<ServerHost> Start(ServerOptions options)
    {
        PrivateFile.CreateFolder(options.DataFolder);
        Secrets secrets = await Secrets.Load(options.DataFolder);
        if (!string.IsNullOrEmpty(options.Key))
            secrets = secrets with { ServerKey = options.Key };

        // The player waits for the start, so the database is opened and the largest files are read while the web server is built. Customised
        // content is checked first instead.
        bool hasOwnContent = options.ContentFolder == ServerOptions.OwnContent;
        Content content = new(options.ContentFolder, hasOwnContent ? null : ServerOptions.OwnContent);
        Task reading = hasOwnContent ? Task.Run(() => ReadAhead(content)) : Task.CompletedTask;
        Task<Database> database = Task.Run(() => new Database(Path.Combine(options.DataFolder, "furrowmint.db"), options.Luck));
        WebApplicationBuilder builder = Prepare(options);
        builder.Services.AddSingleton(options);
        builder.Services.AddSingleton(secrets);
        builder.Services.AddSingleton(options.Clock);
        builder.Services.AddSingleton(options.SocialTokens);
        builder.Services.AddSingleton(content);
        builder.Services.AddSingleton(await database);
        Features.AddTo(builder.Services, options.Assemblies);

        WebApplication app = builder.Build();
        var server = new ServerHost(app, secrets.ServerKey);
        try
        {
            await reading;
            if (!hasOwnContent)
                await server.Features.Get<ContentCheck>().Run();
            app.Use(server.Features.Get<Errors>().Catch);
            app.UseWebSockets(new WebSocketOptions { KeepAliveInterval = keepAlive, KeepAliveTimeout = keepAlive });
            foreach (IEndpoints endpoints in server.Features.Get<Every<IEndpoints>>())
                endpoints.Map(app);
            await app.StartAsync();
            server.Database.KeepCopies(app.Services.GetRequiredService<ILogger<Database>>());
            return server;
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
    }

    /// <summary>Links the device to its player, if the game that started this server has lost its id.</summary>
    public Task Recognize(string device) => Database.Run(store => Logins.Recognize(store, device));

    /// <summary>Lets running calls end, then closes the database.</summary>
    public async ValueTask DisposeAsync()
    {
        await app.StopAsync();
        await app.DisposeAsync();
        await Database.DisposeAsync();
    }

    private static void ReadAhead(Content content)
    {
        content.Get<TitleData.TitleDataFile>("title-data");
        content.Get<CatalogFile>("catalog");
        content.Get<NewPlayerFile>("new-player");
    }

    private static WebApplicationBuilder Prepare(ServerOptions options)
    {
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, QuietLifetime>();
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = longestStop);
        // A failed start throws to the caller, who reports it. So the host doesn't log it.
        builder.Logging.SetMinimumLevel(LogLevel.Warning).AddFilter("Microsoft.Extensions.Hosting", LogLevel.None);
        if (options.Log == null)
            builder.Logging.AddSimpleConsole();
        else
            builder.Logging.AddProvider(options.Log);
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MAX_REQUEST_BYTES;
            // The address of the socket contains the login token, so it can be long.
            kestrel.Limits.MaxRequestLineSize = MAX_REQUEST_LINE_BYTES;
            kestrel.Listen(IPAddress.Loopback, options.Port);
        });
        return builder;
    }
}
