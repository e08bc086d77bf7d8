/*
 * Checks how assets are found, shared, prepared and released, through Host.Assets and through
 * AssetFiles over files on disk. Host.Assets finds the attributed private classes at the end by
 * name, while Write lays down files that Note.Read turns into notes. Files and slow preparations
 * arrive with Game.RunFrame, so tests look at a handle before and after a frame. Write must run
 * before a note is read, because notes enter themselves in the list that it creates.
 */
namespace Kestrane.Engine.Tests;

public sealed class AssetsShould : HeadlessTest
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("assets-");

    public override void Dispose()
    {
        base.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void ReturnNothingForAMissingAsset()
    {
        // A lookup needs both name and kind: "rules" exists, but not as a Picture. Such a handle
        // is done at once, without a frame. The third load is made just for its message.
        Game.ExpectsErrors = true;
        Asset<Rules> missing = Host.Assets.Load<Rules>("no such rules");
        Asset<Picture> otherKind = Host.Assets.Load<Picture>("rules");
        Host.Assets.Load<ILayout<Component>>("no such sign");

        Assert.True(missing.IsDone && otherKind.IsDone);
        Assert.Null(missing.Result);
        Assert.Null(otherKind.Result);
        Assert.Equal(
            [
                "There is no Rules called \"no such rules\"", "There is no Picture called \"rules\"",
                "There is no layout of a Component called \"no such sign\"",
            ],
            Game.Errors);
    }

    [Fact]
    public void CreateSettingsOnceAndShareThem()
    {
        Asset<Rules> rules = Host.Assets.Load<Rules>("rules");
        Assert.Same(rules.Result, Host.Assets.Load<Rules>("rules").Result);
        Assert.Equal(["rules", "harder rules"], Host.Assets.NamesWithLabel("Rules"));

        // Releasing ends this handle, not the settings: another load still gets a result.
        rules.Release();
        Assert.False(rules.IsValid);
        Assert.Null(rules.Result);
        Assert.NotNull(Host.Assets.Load<Rules>("rules").Result);
    }

    /// <summary>The game goes on while the layout is prepared, and everything that loads the layout shares one preparation.</summary>
    [Fact]
    public void PrepareSlowAssetsOnAnotherThread()
    {
        // Prepare blocks until MayEnd is set, so the first handle is sure to be unfinished here.
        Asset<SlowRules> first = Host.Assets.Load<SlowRules>("slow rules"), second = Host.Assets.Load<SlowRules>("slow rules");
        Assert.False(first.IsDone);

        SlowRules.MayEnd.Set();
        Game.RunFrame();
        Assert.Same(first.Result, second.Result);
        Assert.Equal(1, first.Result!.Preparations);
        Assert.True(Host.Assets.Load<SlowRules>("slow rules").IsDone);
    }

    [Fact]
    public void KeepAFileUntilItsLastHolderReleasesIt()
    {
        AssetFiles<Note> notes = Write("notes/one.txt", "notes/Songs/two.txt", "secret.txt");
        Asset<Note> first = notes.Load("one")!;
        Asset<Note> second = notes.Load("one")!;
        Assert.False(first.IsDone);
        Game.RunFrame();

        Note note = first.Result!;
        Assert.Equal("one.txt", note.Text);
        Assert.Same(note, second.Result);
        Assert.True(notes.TryGet("one", out Note? atOnce));
        Assert.Same(note, atOnce);
        Assert.Equal(["Songs/two"], notes.NamesIn("Songs"));

        // The second release of the same handle must not use up another holder's claim. The note
        // outlives both handles, whereas the other note below, which was never fetched with
        // TryGet, is disposed as soon as its one handle is released.
        first.Release();
        first.Release();
        second.Release();
        Assert.False(note.IsDisposed);

        Asset<Note> other = notes.Load("Songs/two")!;
        Game.RunFrame();
        Note otherNote = other.Result!;
        other.Release();
        Assert.True(otherNote.IsDisposed);
        // Write did create secret.txt beside the notes folder, so null means that a name can't
        // lead out of that folder.
        Assert.Null(notes.Load("../secret"));
    }

    [Fact]
    public void DropAFileThatIsNoLongerHeldWhenItArrives()
    {
        AssetFiles<Note> notes = Write("notes/one.txt");
        Asset<Note> note = notes.Load("one")!;
        // Nobody holds the note when the frame delivers it. The list shows that it was read all
        // the same, so it must be disposed.
        note.Release();
        Game.RunFrame();
        Assert.True(Assert.Single(Note.All.Value!).IsDisposed);
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("picture")]
    public void ReturnNothingForADamagedFileAndReportItOnce(string name)
    {
        Game.ExpectsErrors = true;
        AssetFiles<Note> notes = Write($"notes/{name}.txt");
        Asset<Note> note = notes.Load(name)!;
        Game.RunFrame();

        Assert.True(note.IsDone);
        Assert.Null(note.Result);
        // True means that the outcome is known, even if it is null. Asking again must not report a
        // second error.
        Assert.True(notes.TryGet(name, out Note? atOnce));
        Assert.Null(atOnce);
        Assert.Contains($"{name}.txt", Assert.Single(Game.Errors));
    }

    private AssetFiles<Note> Write(params string[] files)
    {
        foreach (string file in files)
        {
            string path = Path.Combine(folder.FullName, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, Path.GetFileName(file));
        }

        // The list is shared by reference with the threads that inherit this test's context, so
        // notes made there are seen here.
        Note.All.Value = [];
        return new AssetFiles<Note>(Host, folder.FullName, ["notes"], Note.Read);
    }

    [Asset("rules", Label = "Rules")]
    private sealed class Rules;

    [Asset("harder rules", Label = "Rules")]
    private sealed class HarderRules;

    [Asset("slow rules")]
    private sealed class SlowRules : IPrepared
    {
        /// <summary>
        /// Static because the test can't reach the instance before it is prepared. It stays set
        /// afterwards.
        /// </summary>
        public static readonly ManualResetEventSlim MayEnd = new();

        public int Preparations { get; private set; }

        public void Prepare()
        {
            // If the game's thread waited here, the test couldn't set the event and this would time out.
            Assert.True(MayEnd.Wait(RealTime.Patience));
            Preparations++;
        }
    }

    private sealed class Note : IDisposable
    {
        public static readonly AsyncLocal<List<Note>?> All = new();

        private Note(string text)
        {
            Text = text;
            All.Value!.Add(this);
        }

        public string Text { get; }
        public bool IsDisposed { get; private set; }
        public void Dispose() => IsDisposed = true;

        /// <summary>
        /// Write gives each file its own name as content, so the name chooses the outcome:
        /// "damaged" throws, "picture" gives null, others give a note.
        /// </summary>
        public static Note? Read(string file) => File.ReadAllText(file) switch
        {
            "damaged.txt" => throw new InvalidDataException("It was made to fail."),
            "picture.txt" => null,
            var text => new Note(text),
        };
    }
}
