namespace Kestrane.Ombrix;

internal static class Shouts
{
    /// <summary>Shows a single word for a moment, always at the same place. It replaces the previous one.</summary>
    public static void Shout(this Component screen, string word, Weight weight = Weight.Jackpot)
    {
        screen.Transform.Find(ShoutLayout.NAME)?.SceneObject.Destroy();
        screen.Add(new ShoutLayout(word, weight));
    }
}
