namespace Kestrane.Ombrix;

/// <summary>Opens a card pack: the player tears the bag, and the cards turn over one by one, the rarest last. A tap shows all at once.</summary>
public sealed class Pack : Component, IDragTarget, IShowsPictures
{
    /// <summary>Outside the screen: the bag comes from above, and leaves below.</summary>
    internal const float FAR = 1500f;
    private const float BAG_HEIGHT = -90f, SCALE_IN_BAG = 0.8f;
    private const float ARRIVE_SECONDS = 0.35f;
    private const float SHAKE_SECONDS = 0.25f, SHAKE_DEGREES = 6f, SECONDS_BETWEEN_SHAKES = 1.5f;

    /// <summary>How far the finger moves to tear the bag, and the share from which it tears by itself.</summary>
    private const float WAY_OF_FINGER = 420f, ENOUGH = 0.35f;
    private const float TEAR_SECONDS = 0.22f, EDGE_DEGREES = -34f;
    private const float RISE_SECONDS = 0.5f, RISE_GAP = 0.05f, LEAVE_SECONDS = 0.4f;
    private const float TURN_SECONDS = 0.35f, BREATH_SECONDS = 0.4f, HURRIED_GAP = 0.06f;
    private const int GREAT_RARITY = 4;

    /// <summary>Rarer cards sound higher.</summary>
    private static readonly int[] notes = [0, 2, 3, 5, 7];

    private static readonly Curve shrink = new((0f, 0f), (0.35f, -0.12f), (1f, 1f));

    [SceneData] internal Rect table = null!, bag = null!, edge = null!;
    [SceneData] internal CanvasGroup bagGroup = null!, edgeGroup = null!;
    [SceneData] internal Image tear = null!, hand = null!, body = null!;

    /// <summary>Shows the pack's main picture. Hidden when the bag has a picture of its own.</summary>
    [SceneData] internal Image window = null!;

    /// <summary>Covers the cards, which may be buttons, until all are turned over.</summary>
    [SceneData] internal Button touch = null!;
    [SceneData] internal SoundSource rustle = null!, tearing = null!, rise = null!, turn = null!;

    private readonly TaskCompletionSource opened = new(), hurried = new();

    /// <summary>From 0 to 1.</summary>
    private float torn;
    private bool isTearing;

    /// <summary>Shows the server's picture of the bag, if it has one. Completes when it is loaded.</summary>
    public async Task Dress(IReadOnlyList<Dictionary<string, object?>> images)
    {
        Picture? own = body.Picture;
        await this.ShowPictures(images);
        window.SceneObject.SetActive(body.Picture == own);
    }

    /// <summary>Plays the opening. Completes when all cards are turned over; they stay until the pack is destroyed.</summary>
    public async Task Open(IReadOnlyList<IPackCard> cards)
    {
        // The rarest card lies at the bottom, and is shown last.
        IPackCard[] order = [.. cards.OrderByDescending(card => card.Rarity)];
        Rect[] places = [.. order.Select(Take)];
        await Arrive();
        await WaitForFinger();
        await LetOut(places);
        for (int i = places.Length - 1; i > 0; i--)
        {
            Move(places[i], CardSpread.OnTable(places.Length - 1 - i, places.Length - 1), TURN_SECONDS);
            Hold(places.AsSpan(0, i), TURN_SECONDS);
            TurnOver(order[i]).Forget("Turning a card");
            await Pause(TURN_SECONDS);
        }

        await ShowLast(places[0], order[0]);
        touch.Hide();
    }

    /// <summary>Takes duplicate cards off the table.</summary>
    public static async Task TakeAway(IEnumerable<IPackCard> doubles)
    {
        Tween[] shrinking = [.. doubles.Select(card => card.Rect.Parent!.ScaleTo(0f, LEAVE_SECONDS, shrink))];
        foreach (Tween each in shrinking)
            await each;
    }

    /// <summary>Stars fly from the places of duplicate cards to their counter, whether the cards are still there or not.</summary>
    public static Task SendStars(IEnumerable<IPackCard> doubles, long amount, Counter stars) =>
        Joys.Fly([.. doubles.Select(card => card.Rect.Parent!)], "blueStar", amount, stars);

    /// <summary>Tears the bag; if it is open already, shows all cards.</summary>
    public void Hurry()
    {
        if (opened.Task.IsCompleted)
            hurried.TrySetResult();
        else
            Tear().Forget("Tearing a pack");
    }

    public void Drag(Vector2 movement)
    {
        if (isTearing)
            return;

        TearTo(MathF.Min(torn + MathF.Abs(movement.X) / WAY_OF_FINGER, 1f));
        if (torn >= 1f)
            Tear().Forget("Tearing a pack");
    }

    public void Drop()
    {
        if (torn >= ENOUGH)
            Tear().Forget("Tearing a pack");
    }

    /// <summary>A card animates its own turning, so its parent is what gets moved.</summary>
    private Rect Take(IPackCard card)
    {
        Rect place = table.Area().At(Spot.Middle, y: BAG_HEIGHT).Hidden();
        place.SetScale(SCALE_IN_BAG);
        card.Rect.SetParent(place, keepWorldPose: false);
        card.Rect.At(Spot.Middle);
        card.LayFaceDown();
        return place;
    }

    private async Task Arrive()
    {
        await bag.SlideTo(new Vector2(0f, BAG_HEIGHT), ARRIVE_SECONDS, Curve.OutBack);
        await Shake();
    }

    private Tween Shake()
    {
        rustle.Play();
        return bag.Animate(SHAKE_SECONDS, t =>
        {
            float degrees = SHAKE_DEGREES * MathF.Sin(t * 2f * MathF.Tau) * (1f - t);
            bag.Transform.LocalAngles = new Vector3(0f, 0f, degrees);
        }, Curve.Linear);
    }

    /// <summary>Shakes the bag and shows a tapping hand until the player tears it.</summary>
    private async Task WaitForFinger()
    {
        while (await Task.WhenAny(opened.Task, Clock.GameDelay(SECONDS_BETWEEN_SHAKES, UntilDestroyed)) != opened.Task)
        {
            UntilDestroyed.ThrowIfCancellationRequested();
            hand.SceneObject.SetActive(torn == 0f);
            if (torn == 0f)
                await Shake();
        }
    }

    private async Task Tear()
    {
        if (isTearing)
            return;

        isTearing = true;
        hand.Hide();
        tearing.Play();
        float from = torn;
        await this.Animate(TEAR_SECONDS, t => TearTo(float.Lerp(from, 1f, t)), Curve.InQuad);
        opened.TrySetResult();
        Vector2 start = edge.AnchoredPosition;
        await edge.Animate(LEAVE_SECONDS, t =>
        {
            edge.AnchoredPosition = start + new Vector2(420f * t, 260f * t - 620f * t * t);
            edge.Transform.LocalAngles = new Vector3(0f, 0f, EDGE_DEGREES - 150f * t);
            edgeGroup.Alpha = 1f - t * t;
        }, Curve.Linear);
    }

    private void TearTo(float share)
    {
        torn = share;
        tear.FillAmount = share;
        edge.Transform.LocalAngles = new Vector3(0f, 0f, EDGE_DEGREES * share);
    }

    /// <summary>The cards rise from behind the bag, which then sinks.</summary>
    private async Task LetOut(Rect[] places)
    {
        rise.Play();
        for (int i = 0; i < places.Length; i++)
        {
            places[i].Show();
            Rise(places[i], CardSpread.InFan(i, places.Length, CardSpread.RISEN));
            await Pause(RISE_GAP);
        }

        await Pause(RISE_SECONDS - RISE_GAP);
        SinkBag();
        Hold(places, LEAVE_SECONDS);
        await Pause(LEAVE_SECONDS);
    }

    private static void Hold(ReadOnlySpan<Rect> places, float seconds)
    {
        for (int i = 0; i < places.Length; i++)
            Move(places[i], CardSpread.InFan(i, places.Length, CardSpread.HELD), seconds);
    }

    /// <summary>Moves a card up first, and sideways only when it has left the bag.</summary>
    private static void Rise(Rect place, CardSpread to) => place.Animate(RISE_SECONDS, t =>
    {
        float aside = Curve.Smooth.At(Math.Clamp(2f * t - 1f, 0f, 1f));
        place.AnchoredPosition = new Vector2(to.Position.X * aside, float.Lerp(BAG_HEIGHT, to.Position.Y, Curve.OutBack.At(t)));
        place.Transform.LocalAngles = new Vector3(0f, 0f, -to.Degrees * aside);
        place.SetScale(float.Lerp(SCALE_IN_BAG, to.Scale, t));
    }, Curve.Linear);

    private void SinkBag() => bag.Animate(LEAVE_SECONDS, t =>
    {
        bag.AnchoredPosition = new Vector2(0f, BAG_HEIGHT - FAR * t);
        bagGroup.Alpha = 1f - t;
    }, Curve.InQuad);

    private async Task ShowLast(Rect place, IPackCard card)
    {
        Move(place, CardSpread.Hero with { Scale = CardSpread.Hero.Scale * 0.9f }, BREATH_SECONDS);
        await Pause(BREATH_SECONDS * 2f);
        Move(place, CardSpread.Hero, TURN_SECONDS, Curve.OutBack);
        Task turning = TurnOver(card);
        if (card.Rarity >= GREAT_RARITY)
            place.BigJoy(sound: "jackpot").Forget("Celebrating the last card");
        await turning;
        if (card.Rarity < GREAT_RARITY)
            card.Rect.Beat();
    }

    private Task TurnOver(IPackCard card)
    {
        turn.Note = notes[Math.Clamp(card.Rarity, 1, notes.Length) - 1];
        turn.Play();
        return card.TurnOver(TURN_SECONDS);
    }

    private static void Move(Rect place, CardSpread to, float seconds, Curve? curve = null)
    {
        place.SlideTo(to.Position, seconds, curve);
        place.Transform.TurnTo(new Vector3(0f, 0f, -to.Degrees), seconds, curve);
        place.Transform.ScaleTo(to.Scale, seconds, curve);
    }

    /// <summary>Waits, but only briefly once the player has tapped to see all cards.</summary>
    private async Task Pause(float seconds)
    {
        if (hurried.Task.IsCompleted)
            await Clock.GameDelay(HURRIED_GAP, UntilDestroyed);
        else
            await Task.WhenAny(hurried.Task, Clock.GameDelay(seconds, UntilDestroyed));
        UntilDestroyed.ThrowIfCancellationRequested();
    }
}
