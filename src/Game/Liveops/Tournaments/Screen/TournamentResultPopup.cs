namespace Kestrane.Ombrix;

/// <summary>The end of a contest: a drum roll in the dark, the first three, and then the player's own rank and prize.</summary>
public sealed class TournamentResultPopup : PopUp
{
    private const float ROLL_SECONDS = 0.9f, RISE_SECONDS = 1.5f, LIGHTS_SECONDS = 0.4f, BREATH_SECONDS = 0.35f;

    /// <summary>How far the lights swing while they look for the winners.</summary>
    private const float SWING = 26f;
    private const float HURRIED = 4f;
    private const int MAX_DIGITS = 4;

    /// <summary>Where the winners stand until there is a prize to show below them.</summary>
    private static readonly Vector2 middle = new(0f, -300f);

    [SceneData] internal Label title = null!, place = null!, score = null!;

    /// <summary>The face of a player who has no place on the podium.</summary>
    [SceneData] internal Card face = null!;
    [SceneData] internal Rect stage = null!;
    [SceneData] internal Podium podium = null!;
    [SceneData] internal CanvasGroup dark = null!, spots = null!;
    [SceneData] internal List<Rect> lights = [];
    [SceneData] internal Image medal = null!;
    [SceneData] internal PrizePanel prizes = null!;

    /// <summary>If set, the prize lies in it, and is seen when it opens after this popup.</summary>
    [SceneData] internal Image? chest;
    [SceneData] internal Component own = null!, plate = null!;
    [SceneData] internal Button collect = null!;

    /// <summary>Leads to the table of all places.</summary>
    [SceneData] internal Button table = null!;

    /// <summary>Covers the whole popup: a tap speeds the ceremony up.</summary>
    [SceneData] internal Button page = null!;
    [SceneData] internal SoundSource roll = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();
    public readonly SceneEvent OnTableClicked = new();

    private bool isFilled, hasWon, hasTable;
    private float haste = 1f;

    public override void Created()
    {
        base.Created();
        collect.OnClick.Add(Close);
        table.OnClick.Add(OnTableClicked.Raise);
        page.OnClick.Add(Hurry);
        foreach (NamePlate best in podium.places)
            best.OnFaceTapped(OnAvatarTapped.Raise);
    }

    /// <summary>Ends when everything is drawn. The ceremony begins when the popup is visible.</summary>
    /// <param name="won">The prize for the player's rank, if there is one.</param>
    public async Task Render(string name, TournamentBoard board, IReadOnlyDictionary<string, object?> won)
    {
        await this.ShowPictures(board.Images);
        title.Text = name;
        string ownId = LeaderboardItemBase.GetId(board.Own);
        podium.Render([.. board.Rows.Take(podium.places.Count).Select(row => TournamentBoard.ReadPlayer(row, ownId))]);
        RankedPlayer own = TournamentBoard.ReadPlayer(board.Own, ownId);
        ShowOwn(own);
        (hasWon, hasTable) = (won.Count > 0, board.Rows.Count > podium.places.Count);
        if (chest == null)
            await prizes.Render(won);
        else
            chest.Picture = Host.Assets.GetPicture(own.Rank switch { 1 => "chestGold", 2 => "chestPurple", 3 => "chestBlue", _ => "chestWood" });
        isFilled = true;
        if (SceneObject.IsActiveInScene)
            Celebrate().Forget("Celebrating the winners");
    }

    public override void Enabled()
    {
        base.Enabled();
        if (isFilled)
            Celebrate().Forget("Celebrating the winners");
    }

    /// <summary>The back key collects, but only when the prize is visible.</summary>
    public override void OnNavigation()
    {
        if (collect.SceneObject.IsActiveInScene)
            collect.Click();
    }

    /// <summary>During the ceremony, a press anywhere speeds it up.</summary>
    private void LetFacesBeTapped(bool canBeTapped)
    {
        foreach (NamePlate best in podium.places)
            best.face.SceneObject.Get<Button>()!.IsInteractable = canBeTapped;
    }

    private void ShowOwn(RankedPlayer own)
    {
        bool isOnPodium = RankRow.ShowMedal(medal, own.Rank);
        place.Text = ContestPlaces.Describe(own.Rank, written: podium.places.Count) + (isOnPodium ? "!" : "");
        score.Text = $"with {Conversion.FormatNumber(own.Score, NumberFormat.Billion, MAX_DIGITS)} points";
        score.SceneObject.SetActive(!isOnPodium);
        face.SceneObject.SetActive(!isOnPodium);
        face.ShowFace(own.Avatar);
    }

    private void Hurry()
    {
        haste = HURRIED;
        if (podium.motion.Speed > 0f)
            podium.motion.Speed = HURRIED;
    }

    private async Task Celebrate()
    {
        foreach (Component late in (Component[])[own, plate, table, collect])
            late.Hide();

        page.Show();
        LetFacesBeTapped(false);

        // The podium is empty until the drum roll has ended.
        podium.Rise();
        (podium.motion.Speed, haste) = (0f, 1f);
        stage.AnchoredPosition = middle;
        (dark.Alpha, spots.Alpha) = (1f, 1f);
        roll.Play();
        await Pass(ROLL_SECONDS, Search);
        podium.motion.Speed = haste;
        await Pass(RISE_SECONDS);
        _ = dark.FadeTo(0f, LIGHTS_SECONDS);
        _ = spots.FadeTo(0f, LIGHTS_SECONDS);
        await stage.SlideTo(Vector2.Zero, LIGHTS_SECONDS);

        own.PopIn();
        if (hasWon)
        {
            plate.PopIn();
            plate.BigJoy().Forget("Celebrating a prize");
        }

        await Pass(2f * BREATH_SECONDS);
        page.Hide();
        LetFacesBeTapped(true);
        if (hasTable)
            table.PopIn();
        collect.PopIn();
    }

    /// <summary>Waits for that many seconds of the ceremony, or less when the player has tapped to speed it up.</summary>
    private async Task Pass(float seconds, Action<float>? show = null)
    {
        double last = Clock.GameTime;
        for (double passed = 0f; passed < seconds;)
        {
            show?.Invoke((float)passed / seconds);
            await Clock.NextFrame(UntilDestroyed);
            passed += (Clock.GameTime - last) * haste;
            last = Clock.GameTime;
        }

        show?.Invoke(1f);
    }

    /// <summary>Moves the spotlights. At the end each of them rests on its winner.</summary>
    private void Search(float t)
    {
        for (int i = 0; i < lights.Count; i++)
            lights[i].Transform.LocalAngles = new Vector3(0f, 0f, SWING * (1f - t * t) * MathF.Sin((1.5f * t + i * 0.4f) * MathF.Tau));
    }
}
