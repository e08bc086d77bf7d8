using System.Diagnostics;
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Bench;

/// <summary>Opens every popup of the game and every scene of an event once, then scrolls through a long list, and prints what that costs.</summary>
internal sealed class WidgetFigures : Component
{
    private const int FRAMES_TO_WARM_UP = 60;

    /// <summary>By then, everything that a view does when it is first shown is over.</summary>
    private const int FRAMES_TO_OPEN = 20;
    private const int ENTRIES = 10_000;
    private const float ENTRY_GAP = 16f;
    private const float SCROLL_STEP = 25f;
    private const int SCROLL_FRAMES = 200;
    private const int SCROLL_ROUNDS = 5;
    private const int FRIENDS = 1000;

    /// <summary>At this speed, a new row appears in every other frame.</summary>
    private const float FAST_SCROLL_STEP = 72f;

    private Action? everyFrame;

    public override void Started()
    {
        base.Started();
        Measure().Forget("Measuring the widgets");
    }

    public override void Update(float deltaTime) => everyFrame?.Invoke();

    private async Task Measure()
    {
        try
        {
            // In the game, a popup is never the first view, and an event's scene never the first world. What only the first ones cost must
            // not count here.
            Rect around = await Show("widgets"), board = await Show("worldBoard");
            await RunFrames(FRAMES_TO_WARM_UP);
            board.SceneObject.Destroy();
            await PrintLongest("popup", Host.Assets.NamesOf<ILayout<PopUp>>(), OpenPopup);
            await PrintLongest("scene", Host.Assets.NamesOf<SceneLayout>().Where(IsOfEvent), OpenScene);
            around.SceneObject.Destroy();
            await Scroll();
            await ScrollFriends();
        }
        finally
        {
            Host.App.Quit();
        }
    }

    /// <param name="open">Opens the view of that name, and returns the longest frame meanwhile.</param>
    private static async Task PrintLongest(string figure, IEnumerable<string> names, Func<string, Task<double>> open)
    {
        (double Time, string Name) longest = (0, "");
        foreach (string name in names.ToArray())
        {
            double time = await open(name);
            if (time > longest.Time)
                longest = (time, name);
        }
        Figures.Print(figure, longest.Time);
        Console.WriteLine($"That was {longest.Name}.");
    }

    private async Task<double> OpenPopup(string name)
    {
        // Layouts that are prepared on another thread don't delay a frame, so loading them isn't measured.
        await Host.Assets.Load<ILayout<Component>>(name);
        long start = Stopwatch.GetTimestamp();
        Rect canvas = await Show(name);
        double time = Math.Max(await NextFrame(start), await RunFrames(FRAMES_TO_OPEN));
        canvas.SceneObject.Destroy();
        return time;
    }

    /// <summary>Opens an event's scene while the clouds of the transition move, as in the game.</summary>
    private async Task<double> OpenScene(string name)
    {
        // As with popups, what is prepared on another thread isn't measured.
        await Host.Assets.Load<SceneLayout>(name);
        Task<Scene> loading = Host.Scenes.Load(name);
        double time = await RunFrames(FRAMES_TO_OPEN);
        await loading;
        await Host.Scenes.Unload(name);
        return time;
    }

    private static bool IsOfEvent(string name) => name.StartsWith("Minigame-", StringComparison.Ordinal) || name == "Vezid_Azozo_Scene";

    private async Task Scroll()
    {
        RecyclingList list = SceneObject.Scene.AddCanvas("List").List(ENTRY_GAP).Fill();
        list.ShowRows(new SampleEntryLayout(), ENTRIES, (_, _) => { });
        await RunFrames(FRAMES_TO_WARM_UP);
        Rect content = list.ScrollView.Content;
        void Move() => content.AnchoredPosition += new Vector2(0f, SCROLL_STEP);

        IReadOnlyList<SampleEntry> rows = list.SceneObject.GetAllBelow<SampleEntry>();
        Figures.Print("rows", rows.Count * (rows[0].Rect.Size.Y + ENTRY_GAP) / list.Rect.Size.Y);
        Figures.Print("scrolling", Math.Round(Math.Max(0, await CountBytes(Move) - await CountBytes(() => { }))));
    }

    /// <summary>Scrolls through a list of friends with everything that its rows can show, while each frame is drawn.</summary>
    private async Task ScrollFriends()
    {
        double around = await CountBytes(() => { });
        Rect canvas = await Show("friendsListPopup");
        var popup = canvas.SceneObject.GetAllBelow<FriendSuggestionsPopup>()[0];
        await RunFrames(FRAMES_TO_WARM_UP);
        popup.friendsItemContainer.Render(SocialSamples.Players(FRIENDS, Clock.Provider.GetUtcNow().UtcDateTime));
        await RunFrames(FRAMES_TO_WARM_UP);
        Figures.Print("friendsResting", Math.Round(Math.Max(0, await CountBytes(() => { }) - around)));

        Rect content = popup.friendsItemContainer.infiniteScroll.ScrollView.Content;
        double work = 0, last = 0;
        int frames = 0;
        everyFrame = () =>
        {
            double now = ThreadClock.Milliseconds;
            if (frames++ > 0)
                work += now - last;
            last = now;
            content.AnchoredPosition += new Vector2(0f, FAST_SCROLL_STEP);
        };
        while (frames <= SCROLL_FRAMES)
            await Clock.Delay(0.1f);
        everyFrame = null;
        Figures.Print("friendsScrolling", work / (frames - 1));
    }

    /// <summary>
    /// The fewest bytes of several rounds. In some rounds the painter also removes pictures of closed views, but the step's own bytes are
    /// in each.
    /// </summary>
    private async Task<double> CountBytes(Action step)
    {
        double least = double.MaxValue;
        for (int i = 0; i < SCROLL_ROUNDS; i++)
            least = Math.Min(least, await CountRound(step));
        return least;
    }

    /// <summary>
    /// The bytes that this thread allocates for each of many frames. The method awaits only once, because each await allocates too.
    /// </summary>
    private async Task<double> CountRound(Action step)
    {
        long first = 0, last = 0;
        int frames = 0;
        TaskCompletionSource end = new();
        everyFrame = () =>
        {
            step();
            last = GC.GetAllocatedBytesForCurrentThread();
            if (frames++ == 0)
                first = last;
            if (frames <= SCROLL_FRAMES)
                return;

            everyFrame = null;
            end.SetResult();
        };
        await end.Task;
        return (double)(last - first) / SCROLL_FRAMES;
    }

    private async Task<Rect> Show(string name)
    {
        Rect canvas = SceneObject.Scene.AddCanvas(name);
        Component view = canvas.Add((await Host.Assets.Load<ILayout<Component>>(name))!);
        Samples.Fill(name, view);
        view.Show();
        return canvas;
    }

    /// <summary>Runs this many frames, and returns the longest one.</summary>
    private async Task<double> RunFrames(int count)
    {
        double longest = 0;
        for (int i = 0; i < count; i++)
            longest = Math.Max(longest, await NextFrame(Stopwatch.GetTimestamp()));
        return longest;
    }

    private async Task<double> NextFrame(long start)
    {
        await Clock.NextFrame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
