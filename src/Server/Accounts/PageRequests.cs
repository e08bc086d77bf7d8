using System.Security.Cryptography;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Lets web pages change something for a player. Other users of the computer can read the address in the browser's command line, so the pass in
/// it only lets the page ask, once and for a few minutes. The game then shows the question, and only the answer there counts.
/// </summary>
internal sealed class PageRequests(Database database, Notifications notifications, TimeProvider clock)
{
    private const int PASS_DIGITS = 32;

    private static readonly TimeSpan lifetime = TimeSpan.FromMinutes(10);

    /// <summary>Passes and questions. They need no lock: the database runs one call after another.</summary>
    private readonly List<Pass> passes = [];
    private readonly List<Question> questions = [];

    /// <summary>Makes a pass for a page's address. An earlier one for the same page ends.</summary>
    public string Issue(PlayerSession player, string page)
    {
        DateTimeOffset now = clock.GetUtcNow();
        passes.RemoveAll(old => old.Expires <= now || old.Player == player.Id && old.Page == page);
        var pass = new Pass(RandomNumberGenerator.GetHexString(PASS_DIGITS, lowercase: true), player.Id, page, now + lifetime);
        passes.Add(pass);
        return pass.Secret;
    }

    /// <summary>Takes the pass, and has the player's game ask whether the page may do that.</summary>
    /// <param name="days">The length of a break, for the question; otherwise 0.</param>
    public Task Ask(string page, string secret, int days, Action<PlayerSession> act) => database.Run(store =>
    {
        DateTimeOffset now = clock.GetUtcNow();
        if (passes.Find(one => one.Secret == secret && one.Page == page && one.Expires > now) is not { } pass
            || new Players(store).Find(pass.Player) is not { } player)
            throw Refusal.BadToken("The page's pass has ended");

        passes.Remove(pass);
        questions.RemoveAll(old => old.Expires <= now || old.Player == player.Id);
        var question = new Question(Guid.NewGuid().ToString("N"), player.Id, now + lifetime, act);
        questions.Add(question);

        // An earlier question has no answer any more, and a script could fill the disk with them.
        Notifications.Withdraw(player, sender: null, NotificationId.PageAsked);
        notifications.Send(player, NotificationId.PageAsked, new { id = question.Id, page, days });
    });

    /// <summary>Does what the page has asked for, if the player wants it.</summary>
    public void Answer(PlayerSession player, string id, bool isConfirmed)
    {
        if (questions.Find(one => one.Id == id && one.Player == player.Id && one.Expires > clock.GetUtcNow()) is not { } question)
            throw Refusal.NotNow("The page has asked too long ago");

        questions.Remove(question);
        if (isConfirmed)
            question.Act(player);
    }

    private sealed record Pass(string Secret, string Player, string Page, DateTimeOffset Expires);

    private sealed record Question(string Id, string Player, DateTimeOffset Expires, Action<PlayerSession> Act);
}
