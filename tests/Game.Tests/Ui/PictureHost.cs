using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using SkiaSharp;

namespace Kestrane.Tests.Ui;

/// <summary>
/// A web server on this machine that has a picture of any width, such as "40.png". Its list of content files names only files that the game
/// must refuse: one with a path outside the folder, and one that doesn't match its hash.
/// </summary>
internal sealed class PictureHost : IDisposable
{
    public const int HEIGHT = 20;

    private readonly WebApplication server;

    public PictureHost()
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        server = builder.Build();
        server.Urls.Add("http://127.0.0.1:0");
        server.MapGet("/{width:int}.png", async (int width) =>
        {
            await IsReady;
            return Results.Bytes(Draw(width), "image/png");
        });
        server.MapGet("/files", () => new Dictionary<string, string> { ["climber"] = "../../climber", ["changeling"] = new('a', 64) });
        server.MapGet("/files/{hash}", (string hash) => Results.Bytes(Draw(hash.Length), "image/png"));
        Task.Run(() => server.StartAsync()).GetAwaiter().GetResult();
    }

    /// <summary>Answers with pictures wait for this task.</summary>
    public Task IsReady { get; set; } = Task.CompletedTask;

    public Uri Address => new(server.Urls.Single());

    public string Find(string name) => $"{server.Urls.Single()}/{name}.png";

    public void Dispose() => Task.Run(async () => await server.DisposeAsync()).GetAwaiter().GetResult();

    public static byte[] Draw(int width)
    {
        using var bitmap = new SKBitmap(width, HEIGHT);
        using SKData data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
