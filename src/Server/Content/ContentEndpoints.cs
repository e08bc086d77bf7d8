using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.StaticFiles;

namespace Kestrane.Server;

/// <summary>Serves public files: configurations that the game reads before its login, pictures, and the pages that it opens.</summary>
internal sealed class ContentEndpoints(Content content, Features features) : IEndpoints
{
    private static readonly string[] folders = ["configurations", OddsPages.FOLDER, "pictures"];

    private static readonly FileExtensionContentTypeProvider types = new();

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/generate_204", context =>
        {
            context.Response.StatusCode = StatusCodes.Status204NoContent;
            return Task.CompletedTask;
        });
        foreach (string folder in folders)
            routes.MapGet($"/{folder}/{{name}}", context => Send(context, folder, (string)context.Request.RouteValues["name"]!));
    }

    private Task Send(HttpContext context, string folder, string name)
    {
        // The odds need all events, wheels and games, which would make the server's start longer.
        if (folder != OddsPages.FOLDER || features.Get<OddsPages>().Fill(name) is not { } page)
            return Send(context, content.Find(folder, name));

        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(page);
    }

    public static Task Send(HttpContext context, string file)
    {
        context.Response.ContentType = types.TryGetContentType(file, out string? type) ? type : "application/octet-stream";
        return context.Response.SendFileAsync(file);
    }
}
