using System.Text.Json;
using Kestrane.Platform;

namespace Kestrane.Tests.Account;

/// <summary>Remembers which web pages the game wanted to open.</summary>
internal sealed class WebPages : ILinks
{
    public List<Uri> Opened { get; } = [];
    public bool IsInstalled { get; init; } = true;

    /// <summary>Ends when the desktop has found a browser or hasn't.</summary>
    public Task Search { get; set; } = Task.CompletedTask;

    public bool Open(Uri address)
    {
        Opened.Add(address);
        return IsInstalled;
    }

    public async Task<bool> Show(Uri address)
    {
        bool isShown = Open(address);
        await Search;
        return isShown;
    }

    /// <summary>Posts a form as the script of a web page does. Returns false if the server refuses it.</summary>
    public static bool Post(Uri address, object body)
    {
        using var client = new HttpClient();
        return Task.Run(() => client.PostAsync(address, new StringContent(JsonSerializer.Serialize(body))))
            .GetAwaiter().GetResult().IsSuccessStatusCode;
    }

    public static void AssertExists(Uri page)
    {
        using var client = new HttpClient();
        Assert.Contains("Furrowmint", Task.Run(() => client.GetStringAsync(page)).GetAwaiter().GetResult());
    }
}
