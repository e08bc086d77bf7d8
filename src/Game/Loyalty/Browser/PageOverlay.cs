using System.Text;
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser.Desktop;

namespace Kestrane.Ombrix;

/// <summary>
/// A web page over the game. While it is open, everything that the player does goes to the page, and nothing to the game below.
/// Escape always leads back, also from a page that hangs.
/// </summary>
public sealed class PageOverlay : KeyTarget, ICover, IPressTarget, IWheelTarget
{
    /// <summary>The names that web pages use for the keys.</summary>
    private static readonly Dictionary<Keys, string> names = new()
    {
        [Keys.Enter] = "Enter",
        [Keys.Tab] = "Tab",
        [Keys.Delete] = "Delete",
        [Keys.Left] = "ArrowLeft",
        [Keys.Right] = "ArrowRight",
        [Keys.Up] = "ArrowUp",
        [Keys.Down] = "ArrowDown",
        [Keys.Home] = "Home",
        [Keys.End] = "End",
        [Keys.PageUp] = "PageUp",
        [Keys.PageDown] = "PageDown",
    };

    [SceneData] internal Image shade = null!, page = null!;
    [SceneData] internal Button closeButton = null!;

    /// <summary>Characters to send to the page. A letter may consist of two, which have to be sent together.</summary>
    private readonly StringBuilder typed = new();
    private IPageView? view;

    /// <summary>Lower left corner and size of the page, in pixels of the window.</summary>
    private Vector2 corner, size;

    /// <summary>The page's corners on the canvas, which follows a new size of the window one frame later.</summary>
    private Vector3 lower, upper;
    private Vector2 pointer;
    private bool isPressed;

    public bool IsOpen => view != null;

    /// <summary>Shows a page; null hides the overlay.</summary>
    public void Render(IPageView? newView)
    {
        if (view == newView)
            return;

        view = newView;
        page.Picture = null;
        isPressed = false;
        typed.Clear();
        SceneObject.SetActive(view != null);
        if (view != null)
            Follow(view);
    }

    public override void Update(float deltaTime)
    {
        if (view != null)
            Follow(view);
    }

    public void AskToLeave() => view?.Leave(isAsked: true);

    public void Press(Vector2 windowPoint)
    {
        Vector2 place = FindPlace(windowPoint);
        isPressed = Vector2.Clamp(place, Vector2.Zero, Vector2.One) == place;
        if (isPressed)
            view?.PressPointer(isDown: true, place.X, place.Y);
    }

    public void Release(Vector2 windowPoint)
    {
        if (!isPressed)
            return;

        isPressed = false;
        Vector2 place = FindPlace(windowPoint);
        view?.PressPointer(isDown: false, place.X, place.Y);
    }

    public void TurnWheel(Vector2 windowPoint, Vector2 notches)
    {
        Vector2 place = FindPlace(windowPoint);
        view?.TurnWheel(place.X, place.Y, notches.X, notches.Y);
    }

    protected override void Type(char letter)
    {
        if (letter == '\b')
            PressKey("Backspace", Keys.Back);
        else if (!char.IsControl(letter))
            typed.Append(letter);
    }

    protected override void Press(Keys key)
    {
        if (key is Keys.Escape or Keys.BrowserBack)
            view?.Leave(isAsked: false);
        else if (names.TryGetValue(key, out string? name))
            PressKey(name, key);
    }

    protected override void Paste(string copied) => typed.Append(copied);

    private void Follow(IPageView shown)
    {
        // Enter and Escape end the focus.
        if (!IsFocused)
            Focus();

        SendTyped();
        if (shown.TakePicture() is { } picture)
            page.Picture = (page.Picture ?? new Picture()).GetNext(picture);

        shade.Color = new Color(0f, 0f, 0f, shown.Dim);
        closeButton.SceneObject.SetActive(shown.HasCloseButton);
        Arrange(shown.Bounds);
        if (Host.Input.Pointer.Position == pointer)
            return;

        pointer = Host.Input.Pointer.Position;
        Vector2 place = FindPlace(pointer);
        shown.MovePointer(place.X, place.Y);
    }

    private void Arrange(Rectangle bounds)
    {
        // The page is only sharp where each pixel of its picture is one of the window.
        Vector2 wanted = new(bounds.Width, bounds.Height);
        Vector2 natural = page.Picture is { } picture ? new(picture.Width, picture.Height) : wanted;
        size = Vector2.Distance(wanted, natural) < 3f ? natural : wanted;
        corner = Vector2.Round(new(bounds.Left, Host.App.WindowSize.Y - bounds.Top - bounds.Height));
        Vector3 newLower = Rect.FromWindow(corner), newUpper = Rect.FromWindow(corner + size);
        if ((newLower, newUpper) == (lower, upper))
            return;

        (lower, upper) = (newLower, newUpper);
        page.Sized(upper.X - lower.X, upper.Y - lower.Y).Transform.Position = (lower + upper) / 2f;
    }

    /// <summary>Converts a point of the window to a place on the page: (0, 0) is its upper left, (1, 1) its lower right.</summary>
    private Vector2 FindPlace(Vector2 windowPoint)
    {
        Vector2 place = (windowPoint - corner) / size;
        return new(place.X, 1f - place.Y);
    }

    private void PressKey(string name, Keys key)
    {
        SendTyped();
        view?.PressKey(name, (int)key);
    }

    private void SendTyped()
    {
        if (typed.Length == 0)
            return;

        view?.Type(typed.ToString());
        typed.Clear();
    }
}
