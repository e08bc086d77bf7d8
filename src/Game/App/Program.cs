using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Telemetry;
using Kestrane.Tolvik;
using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Tarnhold;

internal static class Program
{
    private const int WRONG_USE = 2;
    private const string TITLE = "Furrowmint";

    private static readonly NoticeStyle notice = new(Look.Ink, "panel", Look.Body, Look.Green, "OK");

    private static async Task<int> Main(string[] arguments)
    {
        StartLog.ProgramStart = TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds();
        GameHost.LoadDriver();
        GameOptions? options = null;
        GameHost host;
        try
        {
            options = GameOptions.Read(arguments);
            host = new GameHost(typeof(Program).Assembly, options.DataFolder, TimeProvider.System);
        }
        catch (FormatException mistake)
        {
            Say($"{mistake.Message} Use: {GameOptions.USAGE}");
            return WRONG_USE;
        }
        catch (AlreadyRunningException) when (options is { Link: { } link })
        {
            LeftLink.Leave(options.DataFolder, link);
            Console.WriteLine("The game runs already, and opens the link there.");
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Say(error is AlreadyRunningException ? error.Message : $"The data folder can't be used. {error.Message}");
            return 1;
        }

        await using OwnServer server = new(options.DataFolder, host, options.Orders, options.ContentFolder);
        using (host)
        {
            if (options.WindowSize is { } size)
                host.App.WindowSize = size;

            GameConfig config = (await host.Assets.Load<GameConfig>("GameConfig"))!;
            config.Platform = config.Platform with { ProtectedStore = new EncryptedStore(options.DataFolder, host.Report) };
            if (options.Server is { } address)
            {
                config.serverEntries = [new(config.host, address.Host, options.ServerKey, address.Port, address.Scheme == "https")];

                // Accounts need a shared server: a player without one has the island in the data folder.
                string device = DeviceInfoProvider.GetDeviceIdentifier(host.Preferences);
                config.Platform = config.Platform with
                {
                    SocialLogin = new AccountSignIn(address, options.ServerKey, device, config.Platform.ProtectedStore)
                };
            }
            else
                config.StartServer = server.Start;

            (config.Orders, config.Link) = (options.Orders, options.Link);
            if (options.Orders is { HasTrialMoney: true })
                config.Platform = config.Platform with { AppStore = new TrialAppStore(Path.Combine(options.DataFolder, "trial-receipts.json")) };

            // Starts the server while the window opens, because both take about as long. The game awaits the same start later.
            if (config.StartServer != null)
                _ = server.Begin();
            try
            {
                host.Run("StartingScene");
            }
            catch (NoSuitableGraphicsDeviceException error)
            {
                host.Report("The window can't be opened", error);
                Say("The game can't draw here: it needs OpenGL 2.1 or newer. A new driver for the graphics card may bring it.");
                return 1;
            }
        }

        return 0;
    }

    private static void Say(string text) => Notice.Show(typeof(Program).Assembly, TITLE, text, notice);
}
