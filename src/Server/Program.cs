using System.Runtime.InteropServices;
using Kestrane.Server;

const string DEVELOPERS = "--dev", TRIAL_MONEY = "--trial-money";

// On file systems that ignore case, the first folder would lie in that of the game. It is only used if it exists already, so that its data
// stay in use. Services run as users without a home folder, and name another one.
string home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
string folder = Path.Combine(home, "furrowmint", "server");
if (!Directory.Exists(folder))
    folder = Path.Combine(home, "furrowmint-server");

// Other users of the computer can read each program's arguments, but neither its environment nor a private file.
var options = new ServerOptions { DataFolder = folder, Key = Environment.GetEnvironmentVariable("FURROWMINT_KEY"), IsShared = true };
if (args.Contains(DEVELOPERS))
    options = options with { IsForDevelopers = true };
if (args.Contains(TRIAL_MONEY))
    options = options with { TakesTrialMoney = true };
args = [.. args.Where(argument => argument is not (DEVELOPERS or TRIAL_MONEY))];
for (int i = 0; i < args.Length; i += 2)
{
    string? value = i + 1 < args.Length ? args[i + 1] : null;
    ServerOptions? next = args[i] switch
    {
        "--port" when ushort.TryParse(value, out ushort port) => options with { Port = port },
        "--data" when !string.IsNullOrEmpty(value) => options with { DataFolder = value },
        "--content" when !string.IsNullOrEmpty(value) => options with { ContentFolder = Path.GetFullPath(value) },
        "--address-header" when !string.IsNullOrEmpty(value) => options with { AddressHeader = value },
        "--key" when !string.IsNullOrEmpty(value) => options with { Key = value },
        "--key-file" when ReadKey(value) is { Length: > 0 } key => options with { Key = key },
        _ => null,
    };
    if (next == null)
    {
        Console.Error.WriteLine(
            "Usage: server [--port PORT] [--data FOLDER] [--key KEY | --key-file FILE] [--content FOLDER] "
            + "[--address-header NAME] [--dev] [--trial-money]");
        return 2;
    }
    options = next;
}

var stop = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

try
{
    await using ServerHost server = await ServerHost.Start(options);
    Console.WriteLine($"Ready at {server.Address}");
    if (string.IsNullOrEmpty(options.Key))
        Console.WriteLine($"Players need the key in {Path.Combine(Path.GetFullPath(options.DataFolder), "server.key")}");
    if (options.AddressHeader == null)
        Console.WriteLine("If players come through a proxy, name the header in which it sets their addresses with --address-header. "
            + "Otherwise one of them can use up everybody's limits for new islands and sign-ins.");
    await stop.Task;
    return 0;
}
catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
{
    // The port is taken, the folder can't be written, or the database or the content can't be read.
    Console.Error.WriteLine(exception.Message);
    return 1;
}

static string ReadKey(string? file) => File.Exists(file) ? File.ReadAllText(file).Trim() : "";

void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    stop.TrySetResult();
}
