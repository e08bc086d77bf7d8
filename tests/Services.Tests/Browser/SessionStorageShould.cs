/*
 * Checks SessionStorageBase with real files in a temporary folder, which Dispose removes after
 * each test. The nested Storage supplies only the four file operations, so names, JSON and error
 * handling are those of the base class. Saving and removing report no failure, so the tests look
 * at what TryLoad returns and at the files left on disk.
 */
using Browser.Ng;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

public sealed class SessionStorageShould : IDisposable
{
    private readonly TestFolder folder = new();

    [Fact]
    public async Task KeepTheLastSessionOfEachApp()
    {
        Storage storage = new(folder);
        storage.Save(new Session { PathKey = "app", Name = "a long first one" });
        // Shorter than the session before it, so remains of the old file would spoil the JSON. The
        // accent takes two bytes in UTF-8 and shows whether bytes and characters get mixed up.
        await storage.SaveAsync(new Session { PathKey = "app", Name = "é" });

        // A session that contains itself can't be saved, which must not cost the last one.
        storage.Save(new Session { PathKey = "app", Name = "circle", Self = true });

        Assert.Equal("é", storage.TryLoad("app")!.Name);
        Assert.Equal("é", (await storage.TryLoadAsync("app"))!.Name);
        Assert.Null(storage.TryLoad("other"));
        await storage.RemoveAsync("app");
        Assert.Null(storage.TryLoad("app"));
    }

    [Fact]
    public void StayInItsFolder()
    {
        string outside = Path.Combine(folder, "secret");
        File.WriteAllText(outside, "{}");
        // The storage gets a subfolder, so that "../secret" leads to a file that really exists
        // outside it.
        Storage storage = new(Directory.CreateDirectory(Path.Combine(folder, "sessions")).FullName);
        // Covers a way up, an absolute path, the parent folder and no name. Path.Combine drops its
        // first part when the second is absolute, so joining the paths gives no protection.
        foreach (string id in (string[])["../secret", outside, "..", ""])
        {
            storage.Save(new Session { PathKey = id, Name = "a" });
            Assert.Null(storage.TryLoad(id));
            storage.Remove(id);
        }

        Assert.Equal("{}", File.ReadAllText(outside));
        File.WriteAllText(Path.Combine(folder, "sessions", "broken"), "no JSON");
        Assert.Null(storage.TryLoad("broken"));
    }

    public void Dispose() => folder.Dispose();

    private sealed class Session : ISession
    {
        public string PathKey { get; set; } = "";
        public string Name { get; set; } = "";
        public bool Self { get; set; }
        /// <summary>
        /// Returns the session itself when Self is set, an endless loop for the JSON formatter.
        /// </summary>
        public Session? Next => Self ? this : null;
    }

    private sealed class Storage(string folder) : SessionStorageBase<Session>(folder, new JsonFormatter())
    {
        protected override Stream CreateFileStream(string path) => File.Create(path);
        protected override Stream OpenFileStream(string path) => File.OpenRead(path);
        protected override bool SessionExists(string path) => File.Exists(path);
        protected override void RemoveSession(string path) => File.Delete(path);
    }
}
