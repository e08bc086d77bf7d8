/*
 * Gives the guide a sentence to say; Samples finds private static methods too.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class TutorialSamples
{
    [Sample("tutorialGuide")]
    private static void Guide(Guide guide) => guide.Say("Your island is empty. Let's build something on it!", null);
}
