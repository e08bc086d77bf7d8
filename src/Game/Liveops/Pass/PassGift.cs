using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// A prize beside the vine. It waits for its leaf, can be taken then, and leaves an empty place. Golden ones may be locked.
/// </summary>
internal sealed class PassGift : Interactable, IShowsPictures
{
    private const int MAX_DIGITS = 3;

    /// <summary>They have pictures of these names.</summary>
    private static readonly string[] currencies = ["CN", "ST", "GM"];
    private static readonly Color faded = new(255, 255, 255, 110);

    [SceneData] internal string card = "";

    /// <summary>Of the card while it waits.</summary>
    [SceneData] internal Color shade;
    [SceneData] internal Image plate = null!, picture = null!;
    [SceneData] internal Label amount = null!;
    [SceneData] internal Component light = null!, claim = null!, tick = null!;

    /// <summary>It was pressed while it could be taken, or before that.</summary>
    public readonly SceneEvent OnClaim = new(), OnWaitingClick = new();

    public bool CanClaim => state == GiftState.Ready && !IsLocked;

    private GiftState state;

    public override void Created()
    {
        base.Created();
        OnClick.Add(() => (CanClaim ? OnClaim : OnWaitingClick).Raise());
    }

    public async Task Render(IReadOnlyDictionary<string, object?> prizes)
    {
        (string kind, object? value) = prizes.First();
        var data = value as IReadOnlyDictionary<string, object?>;
        object? count = data == null ? value : data.GetValueOrDefault("text");
        amount.Text = PrizeCard.GetTime(value)
            ?? (count == null ? "" : Conversion.FormatNumber(Convert.ToInt64(count, CultureInfo.InvariantCulture), NumberFormat.Billion, MAX_DIGITS));
        if (currencies.Contains(kind))
            picture.Picture = Host.Assets.GetPicture(kind);
        else
            await this.ShowPictures(data?.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>);
    }

    public void Show(GiftState next)
    {
        state = next;
        plate.Picture = Host.Assets.GetPicture(state == GiftState.Taken ? "cardSlot" : card);
        plate.Color = state == GiftState.Waiting ? shade : Color.White;
        picture.Color = state == GiftState.Taken ? faded : Color.White;
        amount.SceneObject.SetActive(state != GiftState.Taken && amount.Text.Length > 0);
        tick.SceneObject.SetActive(state == GiftState.Taken);
        ShowClaim();
    }

    public override void Lock(bool isLocked)
    {
        base.Lock(isLocked);
        ShowClaim();
    }

    /// <summary>Its leaf has unfolded, or its lock has sprung.</summary>
    public void Ripen(int note)
    {
        if (state == GiftState.Taken)
            return;

        Show(GiftState.Ready);
        plate.Gleam();
        this.SmallJoy(note);
    }

    private void ShowClaim()
    {
        light.SceneObject.SetActive(CanClaim);
        claim.SceneObject.SetActive(CanClaim);

        // Alone, it stands in the middle.
        bool isAlone = !CanClaim && !amount.SceneObject.IsActive;
        picture.At(isAlone ? Spot.Middle : Spot.Left, isAlone ? 0f : 14f, 4f);
    }
}

internal enum GiftState { Waiting, Ready, Taken }
