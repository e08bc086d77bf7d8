using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class SecureSocketShould
{
    /// <summary>Names the file of the authorities that a program trusts on Linux.</summary>
    private const string AUTHORITIES = "SSL_CERT_FILE";

    /// <summary>Names the file with the server's certificate for the second run.</summary>
    private const string CERTIFICATE = "FURROWMINT_TEST_CERTIFICATE";

    /// <summary>
    /// A program reads whom it trusts only once. So this test runs itself again in another one, which trusts a certificate that names nobody who
    /// could say whether it was revoked.
    /// </summary>
    [Fact]
    public async Task OpenWhateverServerAllOtherCallsReach()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Elsewhere, the certificate would have to be installed.");
        if (Environment.GetEnvironmentVariable(CERTIFICATE) is { } file)
            ConnectTo(X509CertificateLoader.LoadPkcs12FromFile(file, null));
        else
            await RunAgain();
    }

    private static async Task RunAgain()
    {
        DateTimeOffset now = TimeProvider.System.GetUtcNow();
        using var key = RSA.Create(2048);
        CertificateRequest root = Describe("A small authority", key), leaf = Describe("localhost", key);
        root.CertificateExtensions.Add(new X509BasicConstraintsExtension(true, false, 0, true));
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("localhost");
        leaf.CertificateExtensions.Add(names.Build());
        using X509Certificate2 authority = root.CreateSelfSigned(now.AddDays(-1), now.AddDays(1));
        using X509Certificate2 signed = leaf.Create(authority, now.AddDays(-1), now.AddDays(1), [1]);
        using X509Certificate2 certificate = signed.CopyWithPrivateKey(key);

        string folder = Directory.CreateTempSubdirectory("furrowmint-").FullName;
        string trusted = Path.Combine(folder, "trusted.pem"), own = Path.Combine(folder, "own.pfx");
        await File.WriteAllTextAsync(trusted, authority.ExportCertificatePem());
        await File.WriteAllBytesAsync(own, certificate.Export(X509ContentType.Pkcs12));
        string test = $"*.{nameof(SecureSocketShould)}.{nameof(OpenWhateverServerAllOtherCallsReach)}";
        var start = new ProcessStartInfo("dotnet", [typeof(SecureSocketShould).Assembly.Location, "--no-ansi", "--filter-method", test])
        {
            RedirectStandardOutput = true,
            Environment = { [AUTHORITIES] = trusted, [CERTIFICATE] = own }
        };
        using Process again = Process.Start(start)!;
        string said = await again.StandardOutput.ReadToEndAsync();
        await again.WaitForExitAsync();
        Directory.Delete(folder, recursive: true);
        Assert.True(again.ExitCode == 0, said);
    }

    private static CertificateRequest Describe(string name, RSA key) =>
        new($"CN={name}", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);

    private static void ConnectTo(X509Certificate2 certificate)
    {
        using var game = new PlayedGame();
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        _ = LetIn(door, certificate, game.Server.Address.Port);
        int port = ((IPEndPoint)door.LocalEndpoint).Port;
        using var client = new Client("furrowmint", "localhost", port, game.Server.Key, true, game.Host);

        game.Await(client.AnonymousLogin("another device"));
        game.Await(client.SocketWrapper!.ReturnFromBackground());

        Assert.True(client.SocketWrapper!.IsOpen);

        // The certificate is for another name.
        var line = new SocketLine(TimeSpan.FromMinutes(1), TimeSpan.FromMinutes(1), 1000);
        var refusal = Assert.Throws<WebSocketException>(() => game.Await(line.ConnectAsync(new Uri($"wss://127.0.0.1:{port}/ws"), 60)));
        Assert.IsType<AuthenticationException>(refusal.GetBaseException());
    }

    /// <summary>Does what a web server in front of the game's server does.</summary>
    private static async Task LetIn(TcpListener door, X509Certificate2 certificate, int port)
    {
        while (true)
        {
            TcpClient caller = await door.AcceptTcpClientAsync().ConfigureAwait(false);
            _ = Task.Run(async () =>
            {
                using var line = new SslStream(caller.GetStream());
                await line.AuthenticateAsServerAsync(certificate);
                using var server = new TcpClient();
                await server.ConnectAsync(IPAddress.Loopback, port);
                await Task.WhenAny(line.CopyToAsync(server.GetStream()), server.GetStream().CopyToAsync(line));
            });
        }
    }
}
