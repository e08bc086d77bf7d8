using System.Text;
using Kestrane.Platform;

namespace Kestrane.Tests.Account;

public sealed class EncryptedStoreShould : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-secrets-").FullName;
    private readonly List<string> reports = [];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void KeepSecretsForItsOwnerAlone()
    {
        EncryptedStore store = Open();
        store.Write("token", "a secret of Ada");
        store.Write("other", "gone");
        store.Delete("other");

        Assert.Equal(("a secret of Ada", ""), (Open().Read("token"), Open().Read("other")));
        foreach (string file in Directory.GetFiles(folder))
        {
            Assert.DoesNotContain("secret of", Encoding.Latin1.GetString(File.ReadAllBytes(file)), StringComparison.Ordinal);
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
        Assert.Empty(reports);
    }

    [Theory]
    [InlineData("secrets.bin")]
    [InlineData("secrets.key")]
    public void BeginAnewWhereAFileIsDamaged(string file)
    {
        Open().Write("token", "a secret of Ada");
        File.WriteAllBytes(Path.Combine(folder, file), [1, 2, 3]);

        EncryptedStore store = Open();
        Assert.Equal("", store.Read("token"));
        Assert.Single(reports);
        store.Write("token", "another");
        Assert.Equal("another", Open().Read("token"));
    }

    private EncryptedStore Open() => new(folder, (what, _) => reports.Add(what));
}
