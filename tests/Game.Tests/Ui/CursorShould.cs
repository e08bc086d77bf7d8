using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Ui;

public sealed class CursorShould : IDisposable
{
    private const float TAP = 0.05f;
    private const int MOST_TAPS = 200;

    private readonly StartedServer server = new(HeadlessGame.Today);
    private readonly StartedGame game;

    public CursorShould()
    {
        game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
    }

    private VirtualCursorController Cursor => game.Host.Scenes.Find<VirtualCursorController>()!;

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void PressAnyButtonWithArrowKeysAndReturn()
    {
        game.HoldKey(Keys.Enter, TAP);
        Assert.False(Cursor.IsActive);

        ToggleButton menu = game.Find<MainMenu>().menuButton;
        GoTo(menu);
        game.HoldKey(Keys.Enter, TAP);
        game.Run(0.5f);
        Assert.Equal(1, menu.GetState());

        // While the key is held, a bridge grows as under a finger.
        GoTo(menu);
        game.HoldKey(Keys.Enter, TAP);
        game.Run(0.5f);
        GoTo(game.Find<PlayButton>());
        game.HoldKey(Keys.Enter, 0.5f);
        Assert.True(game.Find<GamePlayManager>().IsTurnInProgress);
    }

    [Fact]
    public void DisappearWhenTheMouseMoves()
    {
        game.HoldKey(Keys.Left, TAP);
        Assert.Equal((true, false), (Cursor.IsActive, game.Host.Input.IsPointerShown));

        game.Click(game.Find<MainMenu>().menuButton);
        game.RunFrame();
        Assert.Equal((false, true), (Cursor.IsActive, game.Host.Input.IsPointerShown));
        Assert.Equal(1, game.Find<MainMenu>().menuButton.GetState());
    }

    [Fact]
    public void LeaveAMouseAtRestItsClicks()
    {
        ToggleButton menu = game.Find<MainMenu>().menuButton;
        game.Click(menu);
        game.HoldKey(Keys.Left, TAP);
        game.Run(0.5f);
        game.Click(menu);
        Assert.Equal((true, 0), (Cursor.IsActive, menu.GetState()));
    }

    [Fact]
    public void DisappearAlsoWhenTheMouseMovesSlowly()
    {
        Component balance = game.Find<Router>().topPanel.coins;
        game.Click(balance);
        game.HoldKey(Keys.Left, TAP);
        game.Drag(balance, new Vector2(15f, 0f));
        game.RunFrame();
        Assert.False(Cursor.IsActive);
    }

    [Fact]
    public void PressOnlyWhereTheGamepadHasShownIt()
    {
        int clicks = 0;
        Button everywhere = game.Host.Scenes.Active.AddCanvas("Everywhere", 1).Button().Fill();
        everywhere.OnClick.Add(() => clicks++);
        game.PressGamepad(true);
        game.PressGamepad(false);
        Assert.Equal((true, 0), (Cursor.IsActive, clicks));

        // A mouse that trembles on the table doesn't end the press.
        game.PressGamepad(true);
        game.PointAt(everywhere);
        Assert.True(Cursor.IsPressed);
        game.PressGamepad(false);
        Assert.Equal((true, 1), (Cursor.IsActive, clicks));
    }

    [Fact]
    public void PressNothingWithTheReturnThatEndsTyping()
    {
        ToggleButton menu = game.Find<MainMenu>().menuButton;
        GoTo(menu);
        game.Host.Scenes.Active.AddCanvas("Typing", 1).Input("", Look.Body).Focus();
        game.RunFrame();
        game.HoldKey(Keys.Enter, TAP);
        game.RunFrame();
        Assert.Equal(0, menu.GetState());
    }

    [Fact]
    public void TakeAlsoATapWithinASlowFrame()
    {
        ToggleButton menu = game.Find<MainMenu>().menuButton;
        GoTo(menu);
        game.HoldKey(Keys.Enter, 0f);
        game.Run(0.2f);
        Assert.Equal(1, menu.GetState());
    }

    /// <summary>Moves the cursor to a view as a player does: the longer the way, the longer the key is held.</summary>
    private void GoTo(Component target)
    {
        Vector2 goal = target.Transform.WindowPoint, reach = target.Rect.Size / 3f;
        for (int taps = 0; taps < MOST_TAPS; taps++)
        {
            Vector2 way = Cursor.IsActive ? goal - Cursor.cursor.Transform.WindowPoint : Vector2.One * 100f;
            if (MathF.Abs(way.X) < reach.X && MathF.Abs(way.Y) < reach.Y)
                return;

            bool isAcross = MathF.Abs(way.X) / reach.X > MathF.Abs(way.Y) / reach.Y;
            float left = isAcross ? way.X : way.Y;
            game.HoldKey(isAcross ? (left < 0f ? Keys.Left : Keys.Right) : (left < 0f ? Keys.Down : Keys.Up), MathF.Abs(left) > 500f ? 0.4f : TAP);
        }

        throw new InvalidOperationException($"The cursor doesn't get to {target.SceneObject.Name}.");
    }
}
