/*
 * Holds the version as a constant, so other assemblies keep the old text until they are rebuilt.
 */
namespace Browser.Ng;

public static class BrowserVersion
{
    public const string Text = "2.7.4";
}
