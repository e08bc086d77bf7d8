using System.Diagnostics;
using System.Globalization;
using System.IO.Pipes;
using System.Runtime.Versioning;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>
/// A process of an installed browser, without a window. Its profile is deleted when it ends. It is controlled over a pipe, so no other
/// program can access it, and it ends with the game, even after a crash.
/// </summary>
internal sealed class BrowserProcess
{
    private const int DELETE_ATTEMPTS = 30;
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan pause = TimeSpan.FromMilliseconds(100);

    private readonly Lock access = new();
    private readonly string profile;
    private readonly Process process;
    private bool isGone;

    /// <param name="scale">The number of the picture's pixels for each pixel of the page.</param>
    public BrowserProcess(string program, string profile, float scale)
    {
        this.profile = profile;
        Directory.CreateDirectory(profile);
        string[] options =
        [
            "--headless=new", "--remote-debugging-pipe", $"--user-data-dir={profile}",
            string.Create(CultureInfo.InvariantCulture, $"--force-device-scale-factor={scale:0.###}"),

            // The game answers the page's requests. The browser itself can't connect to any host.
            "--host-resolver-rules=MAP * ~NOTFOUND", "--webrtc-ip-handling-policy=disable_non_proxied_udp",
            "--disable-background-networking", "--disable-component-update", "--disable-sync",
            "--no-first-run", "--no-default-browser-check", "--disable-breakpad", "--disable-extensions",
            "--password-store=basic", "--use-mock-keychain", "--hide-scrollbars", "--mute-audio",
        ];
        process = OperatingSystem.IsWindows() ? StartOnWindows(program, options) : Start(program, options);
        Id = process.Id;
    }

    public Stream ToBrowser { get; private set; } = Stream.Null;
    public Stream FromBrowser { get; private set; } = Stream.Null;
    public int Id { get; }

    /// <summary>Waits until the browser has ended, and kills it if that takes too long.</summary>
    public async Task End()
    {
        using (CancellationTokenSource limit = new(patience))
            await process.WaitForExitAsync(limit.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

        // After the browser has ended, its child processes may still write into the profile.
        for (int attempt = 0; !TryEnd() && attempt < DELETE_ATTEMPTS; attempt++)
            await Task.Delay(pause, TimeProvider.System);
    }

    /// <summary>Deletes the profile if the process has ended. Returns true when both are gone.</summary>
    public bool TryEnd()
    {
        lock (access)
        {
            if (isGone)
                return true;

            if (!process.HasExited)
            {
                process.Kill(entireProcessTree: true);
                process.WaitForExit(patience);
            }

            if (!TryDeleteProfile())
                return false;

            ToBrowser.Dispose();
            FromBrowser.Dispose();
            process.Dispose();
            isGone = true;
            return true;
        }
    }

    private Process Start(string program, string[] options)
    {
        // The browser's pipe uses the file descriptors 3 and 4. A shell sets them up, and is then replaced by the browser.
        string[] arguments = ["-c", "exec \"$0\" \"$@\" 3<&0 4>&1 </dev/null >/dev/null 2>&1", program, .. options];
        if (OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess)
            arguments = [.. arguments, "--no-sandbox"];

        ProcessStartInfo start = new("/bin/sh", [.. arguments, "about:blank"]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        if (OperatingSystem.IsLinux())
            HideMailProgram(start);
        Process started = Process.Start(start)!;
        (ToBrowser, FromBrowser) = (started.StandardInput.BaseStream, started.StandardOutput.BaseStream);
        return started;
    }

    /// <summary>The browser opens the mail program for any page that asks for it. Lets it find a program that does nothing instead.</summary>
    [SupportedOSPlatform("linux")]
    private void HideMailProgram(ProcessStartInfo start)
    {
        string mail = Path.Combine(profile, "xdg-email");
        File.WriteAllText(mail, "#!/bin/sh\n");
        File.SetUnixFileMode(mail, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        start.Environment["PATH"] = $"{profile}:{start.Environment["PATH"]}";
    }

    private Process StartOnWindows(string program, string[] options)
    {
        AnonymousPipeServerStream toBrowser = new(PipeDirection.Out, HandleInheritability.Inheritable);
        AnonymousPipeServerStream fromBrowser = new(PipeDirection.In, HandleInheritability.Inheritable);
        string pipes = $"--remote-debugging-io-pipes={toBrowser.GetClientHandleAsString()},{fromBrowser.GetClientHandleAsString()}";
        Process started = Process.Start(new ProcessStartInfo(program, [.. options, pipes, "about:blank"]))!;
        toBrowser.DisposeLocalCopyOfClientHandle();
        fromBrowser.DisposeLocalCopyOfClientHandle();
        (ToBrowser, FromBrowser) = (toBrowser, fromBrowser);
        return started;
    }

    private bool TryDeleteProfile()
    {
        try
        {
            // The socket is deleted first, because only the profile says where it is, and deleting that may take several attempts.
            if (new FileInfo(Path.Combine(profile, "SingletonSocket")).LinkTarget is { } socket)
                DeleteSocket(socket);
            if (Directory.Exists(profile))
                Directory.Delete(profile, recursive: true);

            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Deletes the browser's socket. On some systems it lies outside the profile in its own folder, and remains when the browser is killed.
    /// </summary>
    private static void DeleteSocket(string socket)
    {
        string folder = Path.GetDirectoryName(socket)!;
        if (!Directory.Exists(folder))
            return;

        File.Delete(socket);
        File.Delete(Path.Combine(folder, "SingletonCookie"));
        if (!Directory.EnumerateFileSystemEntries(folder).Any())
            Directory.Delete(folder);
    }
}
