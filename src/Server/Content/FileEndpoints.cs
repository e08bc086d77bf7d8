using System.Security.Cryptography;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>
/// Serves pictures that games didn't come with: all files in "Content/files", by their paths without the extension. Games download those in
/// "preload" in advance, and the others when the content names them.
/// </summary>
internal sealed class FileEndpoints(Content content) : IEndpoints
{
    private static readonly string[] endings = [".png", ".jpg", ".webp"];

    /// <summary>The files by name. They are read at the first call, and again if that fails.</summary>
    private readonly Lazy<Dictionary<string, (string Hash, string Path)>> files = new(() => content.FindAll("files")
        .Where(file => endings.Contains(Path.GetExtension(file.Path)))
        .GroupBy(file => Path.ChangeExtension(file.Name, null), file => file.Path)
        .ToDictionary(same => same.Key, same => (Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(same.First()))), same.First())),
        LazyThreadSafetyMode.PublicationOnly);

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/files", () => files.Value.ToDictionary(file => file.Key, file => file.Value.Hash));
        routes.MapGet("/files/{hash}", context =>
            files.Value.Values.FirstOrDefault(file => file.Hash == (string)context.Request.RouteValues["hash"]!) is { Path: { } path }
                ? ContentEndpoints.Send(context, path)
                : throw Refusal.NotFound("There is no such file"));
    }
}
