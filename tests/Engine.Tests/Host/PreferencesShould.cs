namespace Kestrane.Engine.Tests;

public sealed class PreferencesShould : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("preferences-");
    private readonly List<string> reports = [];

    private string File => Path.Combine(folder.FullName, "preferences.json");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void RememberWhatWasSaved()
    {
        Preferences preferences = Open();
        preferences.SetInt("Music", 0);
        preferences.SetText("name", "Änne \"\n\U0001F33E");
        preferences.SetInt("gone", 1);
        preferences.Delete("gone");
        Save(preferences);
        preferences.SetInt("Music", 7);

        Preferences later = Open();
        Assert.Equal(0, later.GetInt("Music", 1));
        Assert.Equal("Änne \"\n\U0001F33E", later.GetText("name"));
        Assert.Equal(5, later.GetInt("name", 5));
        Assert.Equal("none", later.GetText("Music", "none"));
        Assert.False(later.Has("gone"));
        Assert.Empty(reports);
    }

    [Fact]
    public void SaveThemselvesAfterSomeSeconds()
    {
        Preferences preferences = Open();
        preferences.SetInt("Music", 1);
        preferences.Step(4.9d);
        preferences.Finish();
        Assert.False(Open().Has("Music"));

        preferences.Step(5d);
        preferences.Finish();
        Assert.Equal(1, Open().GetInt("Music"));
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("[1]", "")]
    [InlineData("{\"Music\":{}}", "")]
    [InlineData("{\"Music\":1e99}", "")]
    [InlineData("{\"name\":\"\\ud800\"}", "")]
    [InlineData("\0\0\0\0", "")]
    [InlineData("{\n  \"name\": \"Ann\",\n  \"Music\": 1", "Ann")]
    [InlineData("\0\0\0sic\": 1,\n  \"name\": \"Ann\",\n  \"Mus", "Ann")]
    [InlineData("{\n  \"name\": \"A\uFFFDn\",\n  \"Music", "")]
    public void KeepTheReadablePartOfADamagedFileAndACopyOfIt(string content, string name)
    {
        System.IO.File.WriteAllText(File, content);
        Preferences preferences = Open();

        Assert.Equal(name, preferences.GetText("name"));
        Assert.Equal(3, preferences.GetInt("Music", 3));
        Assert.Single(reports);
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".damaged"));

        preferences.SetInt("Music", 1);
        Save(preferences);
        Assert.Equal(1, Open().GetInt("Music"));
    }

    [Theory]
    [InlineData("preferences.json", null)]
    [InlineData("preferences.json", "{\"name\": \"Bob\", ")]
    [InlineData("preferences.copy.json", null)]
    [InlineData("preferences.copy.json", "{")]
    public void ForgetNothingWhenOneOfTheirFilesIsDamagedOrGone(string file, string? content)
    {
        Preferences preferences = Open();
        preferences.SetText("name", "Ann");
        Save(preferences);

        string path = Path.Combine(folder.FullName, file);
        System.IO.File.Delete(path);
        if (content != null)
            System.IO.File.WriteAllText(path, content);

        Preferences later = Open();
        Assert.Equal("Ann", later.GetText("name"));
        later.SetInt("Music", 1);
        Save(later);
        Assert.Equal(System.IO.File.ReadAllText(File), System.IO.File.ReadAllText(Path.Combine(folder.FullName, "preferences.copy.json")));
    }

    [Fact]
    public void KeepTheLastSavedValuesWhenTheyCantBeWritten()
    {
        Preferences preferences = Open();
        preferences.SetInt("Music", 1);
        Save(preferences);

        // The folder is in the place of the new file, so writing fails as on a full disk.
        Directory.CreateDirectory(File + ".new");
        preferences.SetInt("Music", 2);
        Save(preferences);
        Assert.Single(reports);
        Assert.Equal(1, Open().GetInt("Music"));
        Assert.Equal(2, preferences.GetInt("Music"));

        Directory.Delete(File + ".new");
        Save(preferences);
        Assert.Equal(2, Open().GetInt("Music"));
    }

    private static void Save(Preferences preferences)
    {
        preferences.Save();
        preferences.Finish();
    }

    private Preferences Open() => new(File, (what, _) => reports.Add(what));
}
