using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Bench;

/// <summary>Measures what reports cost the game's own thread while no server accepts them and more and more of them wait.</summary>
internal static class ReportFigures
{
    private const int WARM_UP_FRAMES = 600;
    private const int FRAMES = 1200;

    public static void Measure()
    {
        using var game = new PlayedGame { ExpectsErrors = true };
        var player = new Player(
            game.Client, new TitleData(), new FacebookSignIn(new NoSocialLogin(), game.Host), new NoProtectedStore(), null, game.Host);
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        EventsManager.Instance.Initialize(game.Client, player, game.Host);
        game.Server.Stop();

        List<double> idle = [], reporting = [];
        for (int frame = -WARM_UP_FRAMES; frame < FRAMES; frame++)
        {
            // Frames with and without reports take turns, so that other load on the machine affects both alike.
            bool reports = frame % 2 == 0;
            double start = ThreadClock.Milliseconds;
            for (int i = 0; reports && i < 5; i++)
                Reports.Send("quality", "measured", ("number", frame), ("error", "Connection refused"));
            game.RunFrame();
            if (frame >= 0)
                (reports ? reporting : idle).Add(ThreadClock.Milliseconds - start);
        }

        Figures.Print("mean", reporting.Average() - idle.Average());
        Figures.Print("slowest", reporting.Order().ElementAt(reporting.Count * 99 / 100));
        EventsManager.Instance.Dispose();
    }
}
