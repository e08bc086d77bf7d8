namespace Kestrane.Server.Tests;

public class PassphrasesShould
{
    /// <summary>Each hash takes a good part of a second, so a class that joins together would keep everybody else from signing in.</summary>
    [Fact]
    public async Task LetPlayersSignInBeforeOthersJoin()
    {
        var passphrases = new Passphrases();
        string kept = await passphrases.Hash("grain and gravel");
        Task<string>[] joining = [.. Enumerable.Range(0, 12).Select(_ => passphrases.Hash("another one"))];
        Assert.True(await passphrases.Matches("grain and gravel", kept));
        Assert.InRange(joining.Count(task => task.IsCompleted), 0, 8);
        await Task.WhenAll(joining);
    }
}
