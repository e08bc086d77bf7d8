using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>
/// A page that the game shows, and the player's input for it. No member blocks. Positions on the page go from 0 to 1, to the right and down.
/// </summary>
public interface IPageView
{
    /// <summary>In pixels of the window, from its upper left corner.</summary>
    Rectangle Bounds { get; }

    /// <summary>How dark the game behind it gets, from 0 to 1.</summary>
    float Dim { get; }
    bool HasCloseButton { get; }

    /// <summary>The latest one as a PNG file, or null when it was taken already. Only then the next one is made.</summary>
    byte[]? TakePicture();

    void MovePointer(float x, float y);
    void PressPointer(bool isDown, float x, float y);

    /// <summary>In notches, to the right and up.</summary>
    void TurnWheel(float x, float y, float across, float upwards);
    void Type(string text);

    /// <param name="name">The key's name in JavaScript, such as "Enter" or "ArrowLeft".</param>
    void PressKey(string name, int code);

    /// <summary>The player wants to leave.</summary>
    /// <param name="isAsked">Whether the page may ask to stay open.</param>
    void Leave(bool isAsked);
}
