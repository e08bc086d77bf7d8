using Kestrane.Server;

string folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "furrowmint", "server");
var options = new ServerOptions { DataFolder = folder };
for (int i = 0; i < args.Length; i += 2)
{
    string? value = i + 1 < args.Length ? args[i + 1] : null;
    ServerOptions? next = args[i] switch
    {
        "--port" when ushort.TryParse(value, out ushort port) => options with { Port = port },
        "--data" when value != null => options with { DataFolder = value },
        "--key" when !string.IsNullOrEmpty(value) => options with { Key = value },
        _ => null,
    };
    if (next == null)
    {
        Console.Error.WriteLine("Usage: server [--port PORT] [--data FOLDER] [--key KEY]");
        return 2;
    }
    options = next;
}

var stop = new TaskCompletionSource();
Console.CancelKeyPress += (_, pressed) =>
{
    pressed.Cancel = true;
    stop.TrySetResult();
};
using var terminated = System.Runtime.InteropServices.PosixSignalRegistration.Create(
    System.Runtime.InteropServices.PosixSignal.SIGTERM, signal =>
    {
        signal.Cancel = true;
        stop.TrySetResult();
    });

await using ServerHost server = await ServerHost.Start(options);
Console.WriteLine($"Ready at {server.Address}");
await stop.Task;
return 0;
