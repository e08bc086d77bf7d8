namespace Kestrane.Ombrix;

internal static class Shouts
{
    /// <summary>Says the one word of a moment, always at the same place of the screen. It takes the place of the one before.</summary>
    public static void Shout(this Component screen, string word, Weight weight = Weight.Jackpot)
    {
        screen.Transform.Find(ShoutLayout.NAME)?.SceneObject.Destroy();
        screen.Add(new ShoutLayout(word, weight));
    }
}
