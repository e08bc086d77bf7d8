namespace Kestrane.Ombrix;

internal static class Shouts
{
    /// <summary>Shows a single word for a moment. It replaces the previous one.</summary>
    /// <param name="top">The distance from the upper edge, where something else lies at the usual place.</param>
    public static void Shout(this Component screen, string word, Weight weight = Weight.Jackpot, float top = ShoutLayout.PLACE)
    {
        screen.Transform.Find(ShoutLayout.NAME)?.SceneObject.Destroy();
        screen.Add(new ShoutLayout(word, weight)).At(Spot.Top, y: top);
    }
}
