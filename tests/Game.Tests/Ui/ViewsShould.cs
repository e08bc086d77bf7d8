using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

/// <summary>Opens each view that has a layout with its sample data, runs it, and closes it. Any logged error fails the test.</summary>
public sealed class ViewsShould : IDisposable
{
    private const float LONG_ENOUGH = 3f;

    private static readonly string[] goByThemselves = ["loading", "maintenancePopup", "duelForceCeremonyPopup"];

    private readonly HeadlessGame game = NewGame();

    public static TheoryData<string> PopupNames
    {
        get
        {
            using HeadlessGame game = NewGame();
            return [.. game.Host.Assets.NamesOf<ILayout<PopUp>>()];
        }
    }

    public static TheoryData<string> PageNames
    {
        get
        {
            using HeadlessGame game = NewGame();
            return [.. game.Host.Assets.NamesWithLabel("Gallery")];
        }
    }

    public void Dispose() => game.Dispose();

    /// <summary>Each popup opens twice, because most popups come again in the game.</summary>
    [Theory]
    [MemberData(nameof(PopupNames))]
    public void OpenAndCloseAsPopups(string name)
    {
        Popups queue = game.Host.Scenes.Active.AddCanvas("Popups").With<Popups>();
        PopUp popup = game.Await(queue.FindAsync(name))!;
        for (int time = 1; time <= 2; time++)
        {
            Samples.Fill(name, popup);
            queue.Open(popup).Forget("Opening a popup");
            game.Run(LONG_ENOUGH);
            queue.Close(popup);
            game.Run(1f);
            Assert.False(popup.SceneObject.IsActive);
            Assert.Equal(0, queue.OpenPopupsAmount);
        }
    }

    /// <summary>
    /// In windows of all shapes, no button may be covered or outside the window. Only popups that close by themselves may have no buttons.
    /// </summary>
    [Theory]
    [MemberData(nameof(PopupNames))]
    public void TakePressesOnAllButtons(string name)
    {
        var popup = game.Open<PopUp>(name);
        Samples.Fill(name, popup);
        popup.Show();
        foreach (Vector2 window in new Vector2[] { new(1080f, 1920f), new(1080f, 2520f), new(1440f, 1920f) })
        {
            game.Host.App.WindowSize = window;
            game.Run(LONG_ENOUGH);
            Button[] buttons = [.. popup.SceneObject.GetAllBelow<Button>()
                .Where(button => button is { SceneObject.IsActiveInScene: true, IsInteractable: true } && !IsScrolledAway(button))];
            Assert.True(buttons.Length > 0 || popup is TextPopup or AgePopup || goByThemselves.Contains(name));
            foreach (Button button in buttons)
            {
                // The window loses the focus during the press, so the button isn't clicked.
                game.Press(button);
                game.SetAway(true);
                game.SetAway(false);
            }
        }
    }

    /// <summary>
    /// Whether the button may be out of sight in its list. The joker's rows are still moving in here; the tests of collected cards press
    /// them.
    /// </summary>
    private static bool IsScrolledAway(Button button) => button.SceneObject.GetAbove<JokerScroll>() != null
        || button.SceneObject.GetAbove<Vine>() != null
        || (button.SceneObject.GetAbove<ScrollView>() is { } window && !IsInSight(button, window.Rect));

    private static bool IsInSight(Button button, Rect window)
    {
        Vector3 place = window.ToLocal(button.Transform.Position);
        Vector2 share = new Vector2(place.X, place.Y) / window.Size + window.Pivot;
        return share is { X: >= 0f and <= 1f, Y: >= 0f and <= 1f };
    }

    [Theory]
    [MemberData(nameof(PageNames))]
    public void RunAsPages(string name)
    {
        Component page = game.Open<Component>(name);
        Samples.Fill(name, page);
        if (page is ITakesItsTime slow)
            game.Await(slow.GetReady());
        else
            game.Run(LONG_ENOUGH);
        page.SceneObject.Destroy();
        game.RunFrame();
    }

    internal static HeadlessGame NewGame()
    {
        var game = new HeadlessGame(typeof(PopUp).Assembly);
        game.Host.Assets.AddClasses(typeof(Samples).Assembly);
        return game;
    }
}
