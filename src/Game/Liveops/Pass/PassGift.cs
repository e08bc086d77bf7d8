using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// The prizes on one side of a leaf. They can be taken when the leaf has grown, and leave an empty place. Golden ones may be locked.
/// </summary>
internal sealed class PassGift : Interactable, IShowsPictures
{
    private const int MAX_DIGITS = 3;

    /// <summary>Several prizes shrink to make room for the button below them.</summary>
    private const float SCALE_OVER_CLAIM = 0.72f, OVER_CLAIM = 36f;

    /// <summary>The currencies with a picture of the same name.</summary>
    private static readonly string[] currencies = [Currencies.COINS, Currencies.STEPS, Currencies.GEMS];
    private static readonly Color faded = new(255, 255, 255, 110);

    [SceneData] internal string card = "";

    /// <summary>The card's colour while the prize can't be taken yet.</summary>
    [SceneData] internal Color shade;
    [SceneData] internal Image plate = null!, picture = null!;
    [SceneData] internal Label amount = null!;
    [SceneData] internal Component light = null!, claim = null!, tick = null!;

    /// <summary>Replaces picture and amount when there are several prizes.</summary>
    [SceneData] internal PrizePanel several = null!;
    [SceneData] internal Rect severalPlace = null!;

    /// <summary>Holds amount and button: beside a single picture, or below several.</summary>
    [SceneData] internal Rect words = null!;

    /// <summary>Lists the prizes as long as they can't be taken, and tells what is missing for that.</summary>
    [SceneData] internal PrizeTooltip tooltip = null!;

    /// <summary>Raised by a press: the first when the prize can be taken, the second before that.</summary>
    public readonly SceneEvent OnClaim = new(), OnWaitingClick = new();

    public bool CanClaim => state == GiftState.Ready && !IsLocked;

    private GiftState state;

    /// <summary>What the tooltip tells of the prizes; null for a plain amount.</summary>
    private Dictionary<string, object?>? details;

    public override void Created()
    {
        base.Created();
        OnClick.Add(() => (CanClaim ? OnClaim : OnWaitingClick).Raise());
        foreach (SceneEvent question in (SceneEvent[])[OnWaitingClick, OnLockedClick])
            question.Add(Explain);
    }

    public async Task Render(IReadOnlyDictionary<string, object?> prizes)
    {
        (string? kind, object? value) = prizes.FirstOrDefault();
        bool hasSeveral = prizes.Count > 1 || value is IReadOnlyList<object?>;
        details = hasSeveral ? new() { ["prizes"] = prizes } : PrizeWords.Describe(value);
        severalPlace.SceneObject.SetActive(hasSeveral);
        picture.SceneObject.SetActive(!hasSeveral && kind != null);
        if (hasSeveral || kind == null)
        {
            // Several prizes hop into the basket as one present.
            (amount.Text, picture.Picture) = ("", Host.Assets.GetPicture("gift"));
            await several.Render(prizes);
            return;
        }

        var data = value as IReadOnlyDictionary<string, object?>;
        object? count = data == null ? value : data.GetValueOrDefault("text");
        amount.Text = PrizeCard.GetTime(value)
            ?? (count == null ? "" : Conversion.FormatNumber(Convert.ToInt64(count, CultureInfo.InvariantCulture), NumberFormat.Billion, MAX_DIGITS));
        if (currencies.Contains(kind))
            picture.Picture = Host.Assets.GetPicture(kind);
        else
            await this.ShowPictures(PicturePlaces.ImagesOf(data));
    }

    public void Show(GiftState next)
    {
        state = next;
        plate.Picture = Host.Assets.GetPicture(state == GiftState.Taken ? "cardSlot" : card);
        plate.Color = state == GiftState.Waiting ? shade : Color.White;
        picture.Color = state == GiftState.Taken ? faded : Color.White;
        severalPlace.WithOne<CanvasGroup>().Alpha = state == GiftState.Taken ? faded.A / 255f : 1f;
        amount.SceneObject.SetActive(state != GiftState.Taken && amount.Text.Length > 0);
        tick.SceneObject.SetActive(state == GiftState.Taken);
        ShowClaim();
    }

    public override void Lock(bool isLocked)
    {
        base.Lock(isLocked);
        ShowClaim();
    }

    /// <summary>Makes the prize available, because its leaf has grown or its lock has opened.</summary>
    public void Ripen(int note)
    {
        if (state == GiftState.Taken)
            return;

        Show(GiftState.Ready);
        plate.Gleam();
        this.SmallJoy(note);
    }

    private void Explain()
    {
        string? missing = (IsLocked, state == GiftState.Waiting) switch
        {
            (true, true) => "Yours when you go gold and the vine has grown up to here.",
            (true, false) => "Yours when you go gold.",
            (false, true) => "Yours when the vine has grown up to here.",
            _ => null,
        };
        tooltip.Render(
            missing == null ? details : new(details ?? []) { [Tooltip.WORDS] = $"{details?.GetValueOrDefault(Tooltip.WORDS)}\n{missing}".Trim() },
            takesPresses: false);
        tooltip.Open();
    }

    private void ShowClaim()
    {
        light.SceneObject.SetActive(CanClaim);
        claim.SceneObject.SetActive(CanClaim);

        // A single element stands in the middle.
        bool isAlone = !CanClaim && !amount.SceneObject.IsActive;
        picture.At(isAlone ? Spot.Middle : Spot.Left, isAlone ? 0f : 14f, 4f);
        bool hasSeveral = severalPlace.SceneObject.IsActive;
        words.Fill(hasSeveral ? PassGiftLayout.BelowSeveral : PassGiftLayout.BesidePicture);
        severalPlace.At(Spot.Middle, CanClaim ? 0f : -10f, CanClaim ? OVER_CLAIM : 4f);
        severalPlace.SetScale(CanClaim ? SCALE_OVER_CLAIM : 1f);
    }
}

internal enum GiftState { Waiting, Ready, Taken }
