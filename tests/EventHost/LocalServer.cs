using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.Logging;

namespace Kestrane.EventHost;

/// <summary>Starts web servers that only this machine can reach, each on a free port.</summary>
public static class LocalServer
{
    public static WebApplication Create()
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        WebApplication server = builder.Build();
        server.Urls.Add("http://127.0.0.1:0");
        return server;
    }
}
