using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Server;

/// <summary>Reads and writes bodies the way the game's library does: JSON texts without a content type.</summary>
internal static class Http
{
    public static async Task<string> ReadText(HttpContext context)
    {
        using var reader = new StreamReader(context.Request.Body);
        return await reader.ReadToEndAsync(context.RequestAborted);
    }

    public static async Task<T> Read<T>(HttpContext context) => (T)Json.ReadRequest(await ReadText(context), typeof(T));

    public static Task Write<T>(HttpContext context, T value, int status = 200)
    {
        context.Response.StatusCode = status;
        context.Response.ContentType = "application/json; charset=utf-8";
        byte[] body = JsonSerializer.SerializeToUtf8Bytes(value, Json.OPTIONS);
        context.Response.ContentLength = body.Length;
        return context.Response.Body.WriteAsync(body).AsTask();
    }

    public static Task WriteError(HttpContext context, int status, long code, string message) =>
        Write(context, new { code, message, error = message }, status);
}
