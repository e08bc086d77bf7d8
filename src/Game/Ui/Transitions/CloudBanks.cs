namespace Kestrane.Ombrix;

internal static class CloudBanks
{
    /// <summary>Reaches over the middle of the widest window.</summary>
    private const float WIDTH = 1080f;

    /// <summary>Clouds that close over the screen from both sides. The returned action sets how far, from 0 to 1.</summary>
    public static Action<float> Clouds(this Rect screen)
    {
        (Rect Bank, float Side, float Closed)[] banks =
        [
            (Bank(screen, "cloudBankFar", isMirrored: false), -1f, 180f), (Bank(screen, "cloudBankFar", isMirrored: true), 1f, 180f),
            (Bank(screen, "cloudBank", isMirrored: false), -1f, 255f), (Bank(screen, "cloudBank", isMirrored: true), 1f, 255f),
        ];
        return share =>
        {
            float away = (screen.Size.X + WIDTH) / 2f + 40f;
            foreach ((Rect bank, float side, float closed) in banks)
                bank.AnchoredPosition = new Vector2(side * float.Lerp(away, closed, share), 0f);
        };
    }

    private static Rect Bank(Rect screen, string picture, bool isMirrored)
    {
        Rect bank = screen.Image(picture).Dock(Side.Left, WIDTH).Rect;
        (bank.AnchorMin, bank.AnchorMax) = (new Vector2(0.5f, 0f), new Vector2(0.5f, 1f));
        bank.LocalScale = new Vector3(isMirrored ? -1f : 1f, 1f, 1f);
        return bank;
    }
}
