/*
 * Gives the input fields of the account popups one size and background, so that they match.
 */
namespace Kestrane.Ombrix;

internal static class AccountFields
{
    private const float WIDTH = 640f, HEIGHT = 116f, LETTERS = 48f;

    public static InputField AccountField(this Rect panel, string hint) =>
        panel.Input(hint, Look.Strong with { Size = LETTERS }).Sized(WIDTH, HEIGHT).Background("input");
}
