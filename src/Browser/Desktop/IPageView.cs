using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>
/// A page that the game shows, and the player's input for it. No member blocks. Positions on the page are between 0 and 1, from the upper
/// left corner.
/// </summary>
public interface IPageView
{
    /// <summary>The position in pixels of the window, from its upper left corner.</summary>
    Rectangle Bounds { get; }

    /// <summary>The darkness of the game behind the page, from 0 to 1.</summary>
    float Dim { get; }
    bool HasCloseButton { get; }

    /// <summary>Returns the latest picture as a PNG file; null if it was taken already. The browser makes the next one only after that.</summary>
    byte[]? TakePicture();

    void MovePointer(float x, float y);
    void PressPointer(bool isDown, float x, float y);

    /// <summary>Turns the mouse wheel by a number of notches, to the right and upwards.</summary>
    void TurnWheel(float x, float y, float across, float upwards);
    void Type(string text);

    /// <param name="name">The key's name in JavaScript, such as "Enter" or "ArrowLeft".</param>
    void PressKey(string name, int code);

    /// <summary>Closes the page for the player.</summary>
    /// <param name="isAsked">Whether the page may ask the player to stay.</param>
    void Leave(bool isAsked);
}
