namespace Kestrane.Ombrix;

/// <summary>
/// A bridge. It stands upright while it grows, tips over, and then carries coins or falls apart. The board decides whether it has reached its
/// pillar.
/// </summary>
public sealed class RoadObjectScript : Component
{
    /// <summary>The distance from the place of the last piece to the bridge's tip.</summary>
    public const float TIP = 0.2f;

    private const float UPRIGHT = 90f;
    private const float SECONDS_PER_PIECE = 0.1f;
    private const float SECONDS_PER_COIN = 0.12f;

    [SceneData] internal float startingLength;

    /// <summary>The length for which the speed is set. Any other length takes the same time.</summary>
    [SceneData] internal float maxLength = 1f;
    [SceneData] internal float speed = 1f;

    /// <summary>In degrees per second.</summary>
    [SceneData] internal float dropSpeed = 200f;
    [SceneData] internal float pieceLength;
    [SceneData] internal List<Wood> pieces = [];
    [SceneData] internal List<Coin> coins = [];
    [SceneData] internal SoundSource roadAudio = null!;

    public readonly SceneEvent OnAimBuildStart = new(), OnBridgeStop = new(), OnBridgeDroped = new(), OnStartFalling = new();
    public readonly SceneEvent OnStartCollectingCoins = new(), OnCoinCollected = new(), OnFinishCollectingCoins = new();

    public readonly SceneEvent<Wood> OnPieceBuilt = new();

    private Vector3[] piecesPositions = [];
    private float journeyLength;
    private double startTime;
    private bool isBuilding;
    private bool isBabySteps;
    private int lastPiece;

    /// <summary>Raised in each frame in which a bridge of the first lessons has its full length and waits for the player to let go.</summary>
    public event Action? OnMaxLength;

    public float Length { get; private set; }
    public float speedMultiplier { get; set; } = 1f;

    /// <summary>The bridge has failed, but lies across its goal instead of falling.</summary>
    public bool IsOverShoot { get; private set; }

    public override void Created()
    {
        base.Created();
        journeyLength = maxLength - startingLength;
        piecesPositions = [.. pieces.Select(piece => piece.Transform.LocalPosition)];
    }

    /// <summary>Grows until it is stopped, or has the given length.</summary>
    public void Build(float length, bool isBabySteps)
    {
        maxLength = length;
        this.isBabySteps = isBabySteps;
        startTime = Clock.GameTime;
        isBuilding = true;
        OnAimBuildStart.Raise();
        roadAudio.Play();
    }

    public override void Update(float deltaTime)
    {
        if (!isBuilding)
            return;

        float share = (float)Math.Clamp((Clock.GameTime - startTime) * speed * speedMultiplier / journeyLength, 0, 1);
        Length = startingLength + (maxLength - startingLength) * share;
        ShowPiecesUpTo(Math.Min((int)(Length / pieceLength), pieces.Count - 1));
        if (share < 1f)
            return;

        if (!isBabySteps)
        {
            StopBuild(isBabyStepFail: false);
            return;
        }

        roadAudio.Stop();
        OnMaxLength.Raise();
    }

    /// <summary>Ends the growth, and lets the bridge tip over. After a failed first lesson it stays upright.</summary>
    public void StopBuild(bool isBabyStepFail)
    {
        isBuilding = false;
        Length = 0f;
        roadAudio.Stop();
        ShowPiecesUpTo(Math.Max(lastPiece, 0));
        OnBridgeStop.Raise();
        if (!isBabyStepFail)
            StartRoutine(DropAim());
    }

    /// <summary>Ends a failed bridge: its pieces fall, unless it lies across its goal.</summary>
    public void Fail(bool isOverShoot)
    {
        IsOverShoot = isOverShoot;
        OnStartFalling.Raise();
        if (!isOverShoot)
            StartRoutine(DropPieces());
    }

    /// <summary>Makes the bridge ready to be built again.</summary>
    public void Reset()
    {
        // Hiding the bridge stops its routines.
        this.Hide();
        this.Show();
        isBuilding = IsOverShoot = false;
        Length = 0f;
        lastPiece = -1;
        for (int i = 0; i < pieces.Count; i++)
        {
            pieces[i].Hide();
            pieces[i].body.IsKinematic = true;
            pieces[i].Transform.LocalPosition = piecesPositions[i];
            pieces[i].Transform.LocalRotation = Quaternion.Identity;
        }

        foreach (Coin coin in coins)
            coin.Reset();
    }

    /// <summary>Places coins on the bridge, and then collects them one after the other.</summary>
    public void PlaceCoins(int amount, long value, BetTypes betType)
    {
        List<Coin> placed = coins[..Math.Min(amount, coins.Count)];
        foreach (Coin coin in placed)
            coin.Activate();

        StartRoutine(CollectCoins(placed, value, betType));
    }

    /// <summary>Returns the position of the tip, rounded to whole pieces.</summary>
    public Vector3 GetRoadEdgePosition() => Transform.ToWorld(piecesPositions[Math.Max(lastPiece, 0)] + new Vector3(TIP, 0f, 0f));

    private void ShowPiecesUpTo(int last)
    {
        for (; lastPiece < last; lastPiece++)
        {
            Wood piece = pieces[lastPiece + 1];
            piece.Show();
            OnPieceBuilt.Raise(piece);
        }
    }

    private IEnumerator<Wait> DropAim()
    {
        double start = Clock.GameTime;
        float yaw = Transform.LocalAngles.Y, seconds = UPRIGHT / (dropSpeed * speedMultiplier), share;
        do
        {
            yield return Wait.Frame;
            share = (float)Math.Min((Clock.GameTime - start) / seconds, 1);
            Transform.LocalAngles = new Vector3(0f, yaw, UPRIGHT * (1f - Curve.InQuad.At(share)));
        }
        while (share < 1f);

        OnBridgeDroped.Raise();
    }

    private IEnumerator<Wait> DropPieces()
    {
        foreach (Wood piece in pieces)
        {
            piece.body.IsKinematic = false;
            yield return Wait.Seconds(SECONDS_PER_PIECE);
        }
    }

    private IEnumerator<Wait> CollectCoins(List<Coin> placed, long value, BetTypes betType)
    {
        OnStartCollectingCoins.Raise();
        foreach (Coin coin in placed)
        {
            OnCoinCollected.Raise();
            coin.Collect(value, betType);
            yield return Wait.Seconds(SECONDS_PER_COIN);
        }

        OnFinishCollectingCoins.Raise();
    }
}
