/*
 * Opens pages in an installed browser through DesktopBrowserPlugin, and checks what the game
 * hears, what input does to the page, and what is left of processes and files at the end. The
 * nested Host answers for widget.test with small pages, whose scripts report through gameHost.
 * These reports arrive as messages of the dialog and are collected in Heard, which tests poll for
 * the next expected line. So a test has to subscribe before it navigates, and has to await
 * WhenGone before it looks for leftovers. Tests of failures give the plugin a program that can't
 * serve as a browser, or none.
 */
using System.Diagnostics;
using System.Text;
using System.Text.Json;
using Brumedo.Browser.Contract;
using Brumedo.Browser.Ludix.Android;
using Brumedo.Ludix.Browser;
using Brumedo.Ludix.Browser.Adapters;
using Brumedo.Ludix.Browser.Android;
using Brumedo.Ludix.Browser.Desktop;
using Brumedo.Ludix.Browser.Pages;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

/// <summary>Runs a real browser; skipped where none is installed.</summary>
public class DesktopBrowserShould
{
    /// <summary>
    /// Every reaction of the page is reported as a line of its own. The body is higher than the
    /// window so that it can scroll, and its handler removes itself to report that only once. At
    /// the end the script tries to leave for a host that nobody answers for; the page has to
    /// survive this, because the test goes on clicking in it.
    /// </summary>
    private const string PAGE = """
        <!doctype html>
        <body style="margin:0;height:3000px" onscroll="onscroll = null; gameHost('scrolled')">
        <button style="position:absolute;left:0;top:0;width:100%;height:480px"
            onclick="gameHost('clicked'); window.open('/page'); setTimeout(tellWhenVisible, 500)">Click</button>
        <input style="position:absolute;left:0;top:480px;width:100%;height:480px"
            onfocus="gameHost('focused')" oninput="gameHost('typed ' + this.value)">
        <script>
          addEventListener('message', message => gameHost('heard ' + JSON.stringify(message.data) + ' from ' + message.origin));
          const ask = (address, name) => fetch(address, { method: 'POST', body: 'Grüße' })
              .then(answer => answer.text(), () => 'nothing').then(text => gameHost(name + ' ' + text));
          const tellWhenVisible = () => document.visibilityState == 'visible' ? gameHost('is visible') : setTimeout(tellWhenVisible, 100);
          gameHost('ready');
          ask('/answer', 'own').then(() => ask('https://elsewhere.test/', 'other')).then(() => { location = 'https://elsewhere.test/' });
        </script>
        """;

    /// <summary>
    /// Tries to save a file and to write a mail without any click by the player. The report comes a
    /// second later, which leaves the browser time to do either.
    /// </summary>
    private const string SAVING_PAGE = """
        <!doctype html>
        <a download="unasked.txt">Save</a>
        <script>
          const link = document.querySelector('a');
          link.href = URL.createObjectURL(new Blob(['unasked']));
          link.click();
          location = 'mailto:ada@example.test';
          setTimeout(() => gameHost('saved'), 1000);
        </script>
        """;

    [Fact]
    public async Task RunAPageFromItsOpeningToItsEnd()
    {
        Assert.SkipWhen(InstalledBrowser.Find() == null, "No browser is installed.");
        using TestFolder folder = new();
        Heard heard = new();
        List<string> log = [];
        using DesktopBrowserPlugin plugin =
            new(new Host(), Path.Combine(folder, "profiles"), () => new Size(540f, 960f), log.Add, InstalledBrowser.Find)
            {
                LongestStart = RealTime.Patience,
            };
        FakeEngine engine = new(plugin);
        LudixBrowserPlatformServicesAdapter services = new(new BrowserService(new JsonFormatter(), engine), null, null, engine);

        global::Browser.Ng.Dialogs.IBrowserDialog dialog = services.CreateBrowserDialog("", default, new());
        dialog.OnMessage += heard.Add;
        dialog.Closed += () => heard.Add("closed");
        dialog.Control.UrlNavigated += url => heard.Add($"at {url}");
        dialog.Control.UrlNavigationFailed += failure => heard.Add($"{failure.Url} {failure.Description}");
        // Host returns null for this address, which has to arrive as a failed navigation.
        dialog.Control.NavigateTo("https://nobody.test/");
        await heard.Wait("https://nobody.test/ Nobody answers there.");
        dialog.Control.NavigateTo("https://widget.test/page");
        await heard.Wait("at https://widget.test/page");
        await heard.Wait("ready");
        // Host repeats the method and the body of the request, so this line shows that both
        // reached it, with the umlaut and the ß intact.
        await heard.Wait("own POST Grüße");
        await heard.Wait("other nothing");

        // The second argument names the origin that a message is meant for. Only the next call
        // names that of the page, and only its message is awaited.
        await dialog.PostMessageAsync(new { a = 1 }, "https://elsewhere.test");
        await dialog.PostMessageAsync(new { a = 2 }, "https://widget.test");
        await heard.Wait("heard {\"a\":2} from https://widget.test");

        Assert.Null(plugin.View);
        dialog.Show();
        // The view may not exist yet, and may have no picture at first, so both are awaited before
        // any input is sent.
        await heard.Until(() => plugin.View?.TakePicture() is { Length: > 0 });
        IPageView view = plugin.View!;
        // Positions are fractions of the window of 540 by 960: a height of 0.25 is at 240, on the
        // button that reaches down to 480, and 0.75 is at 720, on the input below it.
        view.PressPointer(true, 0.5f, 0.25f);
        view.PressPointer(false, 0.5f, 0.25f);
        await heard.Wait("clicked");
        view.PressPointer(true, 0.5f, 0.75f);
        view.PressPointer(false, 0.5f, 0.75f);
        // The text typed next goes to the focused field, so the focus has to be there first.
        await heard.Wait("focused");
        view.Type("né");
        await heard.Wait("typed né");
        view.PressKey("Backspace", 8);
        await heard.Wait("typed n");

        // The page has opened a second window, which must not cover the first one.
        await heard.Wait("is visible");

        view.PressPointer(true, 0.5f, 0.9f);
        // Drags upwards in steps of 0.05 with the pointer held down, as a finger would, which has
        // to scroll the page.
        for (float y = 0.9f; y > 0.3f; y -= 0.05f)
            view.MovePointer(0.5f, y);
        view.PressPointer(false, 0.5f, 0.3f);
        await heard.Wait("scrolled");

        // The processes are looked up while the browser runs. Otherwise, finding none of them at
        // the end would prove nothing.
        int[] processes = FindBrowsers(folder);
        Assert.NotEmpty(processes);
        view.Leave(isAsked: false);
        await heard.Wait("closed");
        Assert.Null(plugin.View);
        // The dialog is closed before the browser has ended and its profile is deleted, so the
        // checks below have to wait for this.
        await plugin.WhenGone();

        Assert.Empty(FindBrowsers(folder));
        Assert.Empty(Directory.GetFileSystemEntries(Path.Combine(folder, "profiles")));
        Assert.Empty(engine.Lines);
        // The dialog was told of the failed navigation, so the log stays empty.
        Assert.Empty(log);
    }

    /// <summary>Pages must not be able to put files into the player's downloads, or to start the mail program, without a question.</summary>
    [Fact]
    public async Task LetNoPageWriteFilesOrMail()
    {
        // The browser is started through a shell script here, which Windows can't run.
        if (OperatingSystem.IsWindows() || InstalledBrowser.Find() is not { } installed)
        {
            // Skip throws, but the compiler wants the return as well, since installed has no value
            // on this path.
            Assert.Skip("No browser is installed that takes another home.");
            return;
        }

        using TestFolder folder = new();
        string home = Directory.CreateDirectory(Path.Combine(folder, "home")).FullName, program = Path.Combine(folder, "browser");
        string mail = Path.Combine(home, "xdg-email");
        // Takes the place of the system's mail command, and leaves the same word that the page
        // tries to save, so one search at the end finds both.
        await File.WriteAllTextAsync(mail, $"#!/bin/sh\nprintf unasked > '{home}/sent'\n", TestContext.Current.CancellationToken);
        // Puts home before /usr/bin in the search path, so "/usr/local/bin:/usr/bin" becomes
        // "/usr/local/bin:{home}:/usr/bin" and the mail command written above is found first. The
        // browser then runs with home as its home folder, where a download would land. Because of
        // exec it replaces the shell, so the process that the plugin started is the browser
        // itself.
        await File.WriteAllTextAsync(
            program,
            $"""
            #!/bin/sh
            PATH=$(echo "$PATH" | sed 's|/usr/bin|{home}:/usr/bin|')
            HOME='{home}' XDG_CONFIG_HOME='{home}' exec '{installed}' "$@"

            """, TestContext.Current.CancellationToken);
        // New files aren't executable. The shell also has to read them, so both rights are needed.
        foreach (string file in (string[])[mail, program])
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Heard heard = new();
        using DesktopBrowserPlugin plugin =
            new(new Host(), Path.Combine(folder, "profiles"), () => new Size(540f, 960f), _ => { }, () => program)
            {
                LongestStart = RealTime.Patience,
            };
        FakeEngine engine = new(plugin);
        LudixBrowserPlatformServicesAdapter services = new(new BrowserService(new JsonFormatter(), engine), null, null, engine);
        global::Browser.Ng.Dialogs.IBrowserDialog dialog = services.CreateBrowserDialog("", default, new());
        dialog.OnMessage += heard.Add;

        dialog.Control.NavigateTo("https://widget.test/saving");
        await heard.Wait("saved");
        // Ends the browser before the files are searched. The using statement disposes the plugin
        // once more at the end, so a second call has to do no harm.
        plugin.Dispose();
        await plugin.WhenGone();

        // Compares contents and not names, because a download might be stored under another name.
        Assert.DoesNotContain(Directory.GetFiles(home, "*", SearchOption.AllDirectories), file => File.ReadAllText(file) == "unasked");
    }

    [Fact]
    public async Task ListAndClearTheCookiesOfAHost()
    {
        Assert.SkipWhen(InstalledBrowser.Find() == null, "No browser is installed.");
        using TestFolder folder = new();
        Heard heard = new();
        using DesktopBrowserPlugin plugin =
            new(new Host(), Path.Combine(folder, "profiles"), () => new Size(540f, 960f), _ => { }, InstalledBrowser.Find)
            {
                LongestStart = RealTime.Patience,
            };
        // No page has been opened yet, so there is no browser to ask, and the answer is null.
        Assert.Null(AndroidCookieManager.GetCookies(plugin, "widget.test"));
        IBrowserDialog dialog = await new BrowserService(new JsonFormatter(), new FakeEngine(plugin)).CreateBrowserDialog(null);
        dialog.OnMessage += heard.Add;
        dialog.NavigateTo("https://widget.test/cookies");
        // The page reports this after it has set both cookies.
        await heard.Wait("baked");

        // Clearing another host must leave the cookies of this one alone.
        AndroidCookieManager.ClearCookies(plugin, plugin.CurrentActivity, "elsewhere.test");
        // The cookies are sorted because their order in the answer doesn't matter.
        Assert.Equal(["a=1", "b=2"], AndroidCookieManager.GetCookies(plugin, "widget.test")!.Split("; ").Order());
        AndroidCookieManager.ClearCookies(plugin, plugin.CurrentActivity, "widget.test");
        // A host without cookies gives null, not an empty string.
        Assert.Null(AndroidCookieManager.GetCookies(plugin, "widget.test"));
        dialog.Close();
        await plugin.WhenGone();
    }

    [Theory]
    [InlineData("https://example.test/", true)]
    [InlineData("file:///bin/sh", false)]
    public void OpenOnlyWebPagesInTheSystemsBrowser(string address, bool isOpened)
    {
        // Opened pages and shown messages go into the same list, which therefore also shows their
        // order. The plugin finds no browser here, and needs none for either.
        List<string> heard = [];
        using DesktopBrowserPlugin plugin = new(new Host(), "", () => new Size(540f, 960f), _ => { }, () => null)
        {
            OpenOutside = page => heard.Add(page.AbsoluteUri),
            ShowMessage = heard.Add
        };
        Assert.Equal(isOpened, AndroidUtils.OpenUrlInDefaultBrowser(plugin, plugin.CurrentActivity, address));
        ((INativeObject)plugin.GetClass("android.widget.Toast").Call("makeText", plugin.CurrentActivity, "Hello", 0)!).Call("show");
        // A refused address must not reach OpenOutside, while the message is shown in both cases.
        Assert.Equal(isOpened ? [address, "Hello"] : ["Hello"], heard);
    }

    /// <summary>The browser ends at once with the game, and by itself if the game was killed, because its pipe is closed then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task EndWithTheGame(bool isKilled)
    {
        Assert.SkipWhen(InstalledBrowser.Find() == null, "No browser is installed.");
        using TestFolder folder = new();
        BrowserProcess browser = new(InstalledBrowser.Find()!, Path.Combine(folder, "profile"), scale: 1f);
        DevTools devTools = new(browser.ToBrowser, browser.FromBrowser);
        // Reads what the browser sends, and isn't awaited because it has to go on beside the
        // calls. Without it, nobody would receive the answer to the next line.
        _ = devTools.Listen();
        // Once this is answered, the browser is up, and its processes and its socket can be looked
        // for.
        await devTools.Send("Target.getTargets");
        Assert.NotEmpty(FindBrowsers(folder));
        // The entry in the profile is a link to a socket in another folder. Its target has to be
        // read now, since the profile is deleted later.
        string? socket = new FileInfo(Path.Combine(folder, "profile", "SingletonSocket")).LinkTarget;

        // A closed pipe is all that the browser notices of a killed game, so closing it stands for
        // the kill.
        if (isKilled)
            browser.ToBrowser.Dispose();
        else
            browser.TryEnd();

        // This Heard hears nothing, and only lends its polling.
        await new Heard().Until(() => FindBrowsers(folder).Length == 0);
        // The browser is gone by now, but its profile may still be there; after End, the folder
        // has to be empty.
        await browser.End();
        Assert.Empty(Directory.GetFileSystemEntries(folder));
        Assert.False(Directory.Exists(Path.GetDirectoryName(socket)), "The browser should delete the folder of its socket.");
    }

    /// <summary>
    /// With null, no browser was found. The program /bin/false can be started but ends at once, so
    /// the start fails while the plugin waits for it.
    /// </summary>
    [Theory]
    [InlineData(null, typeof(BrowserNotInstalledException), "This needs Chromium, Chrome or Edge, and none of them is installed.")]
    [InlineData("/bin/false", typeof(BrowserInitializationException), "The browser didn't start: The browser has ended.")]
    public async Task ReportWhyAPageCantBeShown(string? program, Type expected, string sentence)
    {
        using TestFolder folder = new();
        using DesktopBrowserPlugin plugin = new(new Host(), folder, () => new Size(540f, 960f), _ => { }, () => program);
        BrowserService service = new(new JsonFormatter(), new FakeEngine(plugin));

        Exception? failure = await Record.ExceptionAsync(() => service.CreateBrowserDialog(null));

        Assert.Equal((expected, sentence), (failure?.GetType(), failure?.Message));
        await plugin.WhenGone();
        // A failed start must not leave its profile behind.
        Assert.Empty(Directory.GetFileSystemEntries(folder));
    }

    /// <summary>Players choose the folder, and may have files of their own there.</summary>
    [Fact]
    public async Task DeleteNothingButOldProfiles()
    {
        using TestFolder folder = new();
        // These resemble profiles but aren't: a folder with a dot in its name, and one that begins
        // like a profile and even has a Local State, but no GUID.
        string[] own = ["notes.txt", "pictures.old/cat.png", "browser-tests/Local State"];
        // The last two are old profiles, one with a GUID in its name and one with a random name
        // and a Local State. Only they may disappear.
        foreach (string file in (string[])[.. own, $"browser-{Guid.NewGuid()}/Default/Cookies", "x4k2zq1m.0fa/Local State"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, file))!);
            await File.WriteAllTextAsync(Path.Combine(folder, file), "", TestContext.Current.CancellationToken);
        }

        using DesktopBrowserPlugin plugin = new(new Host(), folder, () => new Size(540f, 960f), _ => { }, () => "/bin/false");
        // Opening a dialog sets off the cleaning. That the dialog itself fails is expected with
        // this program, so the exception is dropped.
        await Record.ExceptionAsync(() => new BrowserService(new JsonFormatter(), new FakeEngine(plugin)).CreateBrowserDialog(null));
        await plugin.WhenGone();
        Assert.Equal(
            own.Order(), Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file)).Order());
    }

    /// <summary>
    /// Finds the processes whose command line names the folder, as that of a browser does with its
    /// profile. This needs /proc; on a system without it, the result is empty.
    /// </summary>
    private static int[] FindBrowsers(string folder) =>
    [
        .. from process in Process.GetProcesses()
           where File.Exists($"/proc/{process.Id}/cmdline") && Read($"/proc/{process.Id}/cmdline").Contains(folder)
           select process.Id
    ];

    /// <summary>
    /// A process may end between the check that its file exists and the reading. It then counts as
    /// one without a command line, and the search goes on.
    /// </summary>
    private static string Read(string file)
    {
        try
        {
            return File.ReadAllText(file);
        }
        catch (IOException)
        {
            return "";
        }
    }

    private sealed class Host : IPageHost
    {
        /// <summary>
        /// The host is checked first, so every address outside widget.test gets null, whatever its
        /// path. Paths without a page get their own request back: a POST of "Grüße" to /answer
        /// returns "POST Grüße".
        /// </summary>
        public Task<PageAnswer?> Answer(PageRequest request, CancellationToken cancellation) => Task.FromResult(request.Address switch
        {
            { Host: not "widget.test" } => null,
            { AbsolutePath: "/page" } => Write(PAGE),
            { AbsolutePath: "/saving" } => Write(SAVING_PAGE),
            { AbsolutePath: "/cookies" } => Write("<script>document.cookie = 'a=1'; document.cookie = 'b=2'; gameHost('baked')</script>"),
            _ => new PageAnswer(200, new Dictionary<string, string>(), [.. Encoding.UTF8.GetBytes(request.Method + " "), .. request.Body])
        });

        private static PageAnswer Write(string page) =>
            new(200, new Dictionary<string, string> { ["content-type"] = "text/html; charset=utf-8" }, Encoding.UTF8.GetBytes(page));
    }

    /// <summary>
    /// Lines may be added by the browser's events while the test is reading them, so every access
    /// to the list takes the lock.
    /// </summary>
    private sealed class Heard
    {
        private readonly List<string> lines = [];

        /// <summary>
        /// Returns a copy, which can be searched after the lock is released while new lines come
        /// in.
        /// </summary>
        public string[] All
        {
            get
            {
                lock (lines)
                    return [.. lines];
            }
        }

        public void Add(string line)
        {
            lock (lines)
                lines.Add(line);
        }

        /// <summary>
        /// Searches everything heard so far, so a line that came before the call counts too. It
        /// can't tell a second occurrence from the first.
        /// </summary>
        public Task Wait(string line) => Until(() => All.Contains(line));

        /// <summary>
        /// Checks the condition again and again with short pauses, at least once even if it already
        /// holds. When the patience is over, the test fails and lists what was heard instead.
        /// </summary>
        public async Task Until(Func<bool> condition)
        {
            long start = Stopwatch.GetTimestamp();
            while (!condition())
            {
                Assert.True(Stopwatch.GetElapsedTime(start) < RealTime.Patience, "Only heard: " + string.Join(" | ", All));
                await RealTime.Pass(0.01, "The browser is a program of its own");
            }
        }
    }
}
