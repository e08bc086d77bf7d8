using System.Text.Json;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>Receives the page's pictures, and sends it the player's input.</summary>
internal sealed class PageScreen(DesktopDialog dialog)
{
    private const float PIXELS_PER_NOTCH = 100f;

    private byte[]? picture;

    public void Show() => dialog.Order("Page.startScreencast", new { format = "png" });

    public void Hear(JsonElement frame)
    {
        // The picture is acknowledged at once. Otherwise the browser might hold back the page's last change.
        dialog.Order("Page.screencastFrameAck", new { sessionId = frame.GetProperty("sessionId").GetInt32() });
        Volatile.Write(ref picture, frame.GetProperty("data").GetBytesFromBase64());
    }

    public byte[]? Take() => Interlocked.Exchange(ref picture, null);

    public void Hover(float x, float y) =>
        dialog.Order("Input.dispatchMouseEvent", new { type = "mouseMoved", x = x * dialog.PageWidth, y = y * dialog.PageHeight });

    /// <summary>Sends touches instead of mouse input, so that long pages can be dragged, as everywhere in the game.</summary>
    public void Touch(string type, float x, float y) => dialog.Order("Input.dispatchTouchEvent", new
    {
        type,
        touchPoints = type == "touchEnd" ? [] : new[] { new { x = x * dialog.PageWidth, y = y * dialog.PageHeight } }
    });

    public void TurnWheel(float x, float y, float across, float upwards) => dialog.Order("Input.dispatchMouseEvent", new
    {
        type = "mouseWheel",
        x = x * dialog.PageWidth,
        y = y * dialog.PageHeight,
        deltaX = across * PIXELS_PER_NOTCH,
        deltaY = -upwards * PIXELS_PER_NOTCH
    });

    public void Type(string text) => dialog.Order("Input.insertText", new { text });

    public void PressKey(string name, int code)
    {
        // Without its character, the Enter key wouldn't press buttons.
        string? text = name == "Enter" ? "\r" : null;
        string type = text == null ? "rawKeyDown" : "keyDown";
        dialog.Order("Input.dispatchKeyEvent", new { type, key = name, code = name, text, windowsVirtualKeyCode = code });
        dialog.Order("Input.dispatchKeyEvent", new { type = "keyUp", key = name, code = name, windowsVirtualKeyCode = code });
    }
}
