namespace Kestrane.Server;

/// <summary>
/// The boards of contests, each for several players of the same run. Neighbours take the free places, and their points grow as if they played
/// several times during the run.
/// </summary>
internal sealed class ContestBoards(Neighbours neighbours, Friends friends)
{
    /// <summary>New players join one of the latest boards, so that boards fill up.</summary>
    private const int OPEN_BOARDS = 20;

    /// <summary>How often rivals play during a run, and which fraction of the time between two visits each visit takes.</summary>
    private const int VISITS = 8;
    private const double LENGTH_OF_VISIT = 0.2;

    /// <summary>The share of their points that rivals start with, so that the player has someone to overtake.</summary>
    private const double HEAD_START = 0.25;

    /// <summary>All scores on the boards are multiples of this.</summary>
    private const int STEP = 5;

    /// <summary>Makes the choice of rivals vary: they come from islands near the player's, but not always from the nearest.</summary>
    private const int LEVELS_OF_CHANCE = 10;

    /// <summary>Puts a player on the board of that run whose players have the most similar usual scores.</summary>
    /// <param name="usual">The player's usual score. That of the first player on a board determines the rivals.</param>
    /// <returns>The board's id.</returns>
    public static long Join(PlayerSession player, EventRun run, int places, int usual, int score, DateTimeOffset now)
    {
        Store store = player.Store;
        long board = store.Value<long>(
            """
            SELECT id FROM (SELECT id, usual FROM contest_boards WHERE run = ?1 ORDER BY id DESC LIMIT ?4)
            WHERE (SELECT COUNT(*) FROM contestants WHERE board = id AND player <> ?5) < ?3 ORDER BY ABS(usual - ?2), id LIMIT 1
            """, run.ConfigId, usual, places, OPEN_BOARDS, player.Id);
        if (board == 0)
        {
            board = store.Value<long>(
                "INSERT INTO contest_boards (run, usual, level) VALUES (?1, ?2, ?3) RETURNING id", run.ConfigId, usual, player.Level);
        }

        store.Execute("INSERT OR REPLACE INTO contestants VALUES (?1, ?2, ?3, ?4)", board, player.Id, score, now.ToUnixTimeSeconds());
        return board;
    }

    public static void SetScore(PlayerSession player, long board, int score) =>
        player.Store.Execute("UPDATE contestants SET score = ?3 WHERE board = ?1 AND player = ?2", board, player.Id, score);

    public static bool Exists(Store store, long board) => store.Value<long>("SELECT id FROM contest_boards WHERE id = ?1", board) == board;

    /// <summary>Returns the players on the board, without the neighbours.</summary>
    public static IEnumerable<PlayerSession> PlayersOn(Store store, long board) =>
        store.Rows("SELECT player FROM contestants WHERE board = ?1", row => row.GetString(0), board)
            .Select(new Players(store).Find).OfType<PlayerSession>();

    public static void Delete(Store store, long board)
    {
        store.Execute("DELETE FROM contestants WHERE board = ?1", board);
        store.Execute("DELETE FROM contest_boards WHERE id = ?1", board);
    }

    /// <summary>Ranks all players and neighbours on the board, the best first.</summary>
    /// <param name="viewer">A player on the board.</param>
    /// <param name="least">The minimum for the rivals' final scores.</param>
    public List<Standing> Rank(PlayerSession viewer, long board, EventRun run, IReadOnlyList<double> shares, int least, DateTimeOffset now)
    {
        List<(string Id, int Score, long Joined)> known = viewer.Store.Rows(
            "SELECT player, score, joined FROM contestants WHERE board = ?1 ORDER BY score DESC, joined, player",
            row => (row.GetString(0), row.GetInt32(1), row.GetInt64(2)), board);
        Standing[] players =
        [
            .. from player in known
               let face = friends.Find(viewer, player.Id)
               where face != null
               select Write(board, player.Id, face.Name, face.Avatar, player.Score, player.Joined),
        ];

        // With the same score, players rank before neighbours.
        IEnumerable<Standing> rivals = Rivals(viewer, board, run, shares, shares.Count + 1 - players.Length, least, now);
        return [.. players.Concat(rivals).OrderByDescending(standing => standing.Score)
            .Select((standing, place) => standing with { Rank = place + 1 })];
    }

    private List<Standing> Rivals(
        PlayerSession viewer, long board, EventRun run, IReadOnlyList<double> shares, int count, int least, DateTimeOffset now)
    {
        (int usual, int level) = viewer.Store.Rows(
            "SELECT usual, level FROM contest_boards WHERE id = ?1", row => (row.GetInt32(0), row.GetInt32(1)), board).Single();

        // The board's id is the seed, so that its rivals stay the same.
        var luck = new Random((int)board);
        Neighbour[] near = [.. neighbours.All.OrderBy(known => Math.Abs(known.Level - level) + luck.Next(LEVELS_OF_CHANCE))];
        Neighbour[] rivals = [.. shares.Select((_, place) => NameAgain(near[place % near.Length], place / near.Length))];
        luck.Shuffle(rivals);

        double time = Math.Clamp((now - run.Start) / (run.End - run.Start), 0, 1);
        Standing[] all = [.. rivals.Zip(shares, (rival, share) =>
        {
            double score = usual * share * (HEAD_START + (1 - HEAD_START) * Played(time, luck));
            long joined = run.Start.ToUnixTimeSeconds() + luck.Next(3600);
            return Write(board, rival.Id, rival.NameFor(viewer), rival.Avatar, Math.Max(least, (int)Math.Round(score / STEP) * STEP), joined);
        })];

        // Each further player replaces a neighbour with a similar score.
        return [.. all.Zip(shares).OrderByDescending(rival => Math.Abs(rival.Second - 1)).Take(count).Select(rival => rival.First)];
    }

    /// <summary>The fraction of a rival's points that they have by now; 1 at the end.</summary>
    private static double Played(double time, Random luck)
    {
        double played = 0;
        for (int visit = 0; visit < VISITS; visit++)
            played += Math.Clamp((time * VISITS - visit - luck.NextDouble() * (1 - LENGTH_OF_VISIT)) / LENGTH_OF_VISIT, 0, 1);
        return played / VISITS;
    }

    /// <summary>On a board with more places than there are neighbours, further rivals get names such as "Mina 2".</summary>
    private static Neighbour NameAgain(Neighbour neighbour, int before) =>
        before == 0 ? neighbour : neighbour with { Id = $"{neighbour.Id}-{before + 1}", Name = $"{neighbour.Name} {before + 1}" };

    private static Standing Write(long board, string id, string name, string avatar, int score, long joined) =>
        new($"{board}", id, score, new(joined), Json.Write(new Standing.Metadata(id, name, avatar)));
}
