namespace Kestrane.Ombrix;

internal static class CloudBanks
{
    private const float WIDTH = 1080f;

    /// <summary>The margin between a window's edge and the clouds that wait beside it.</summary>
    private const float MARGIN = 40f;

    /// <summary>The colour of the picture of the clouds behind.</summary>
    private static readonly Color far = new(211, 236, 252);

    /// <summary>Clouds that close over the screen from both sides. The returned action sets how far, from 0 to 1.</summary>
    public static Action<float> Clouds(this Rect screen)
    {
        (Rect Bank, float Side, float Closed)[] banks =
        [
            (Bank(screen, "cloudBankFar", far, isMirrored: false), -1f, 180f), (Bank(screen, "cloudBankFar", far, isMirrored: true), 1f, 180f),
            (Bank(screen, "cloudBank", Color.White, isMirrored: false), -1f, 255f),
            (Bank(screen, "cloudBank", Color.White, isMirrored: true), 1f, 255f),
        ];
        return share =>
        {
            // The window may be wider than the screen, and grow while the clouds are open. They then wait beside the widest one.
            float window = screen.FromWindow(screen.Host.App.WindowSize).X - screen.FromWindow(Vector2.Zero).X;
            float away = share > 0f ? (window + WIDTH) / 2f + MARGIN : WIDTH - Panels.BEYOND;
            foreach ((Rect bank, float side, float closed) in banks)
                bank.AnchoredPosition = new Vector2(side * float.Lerp(away, closed, share), 0f);
        };
    }

    private static Rect Bank(Rect screen, string picture, Color color, bool isMirrored)
    {
        Rect bank = screen.Image(picture).Dock(Side.Left, WIDTH).Rect;
        (bank.AnchorMin, bank.AnchorMax) = (new Vector2(0.5f, 0f), new Vector2(0.5f, 1f));
        bank.LocalScale = new Vector3(isMirrored ? -1f : 1f, 1f, 1f);

        // The clouds go on to the edge of the widest window.
        bank.Image("white").Dock(Side.Left, -Panels.BEYOND, new(Left: Panels.BEYOND)).Color = color;
        return bank;
    }
}
