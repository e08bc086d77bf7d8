namespace Kestrane.Ombrix;

/// <summary>The river, and the player who travels up along it.</summary>
public sealed class TrailGamePlay : Component
{
    /// <summary>
    /// The most stones over which the player hops; over more, they fly. After the wheel's largest slice, they fly over
    /// <see cref="MinimumStonesToMoveForMega"/> stones or more.
    /// </summary>
    public const int MaximumStonesToTravelWithRegularJump = 15, MinimumStonesToMoveForMega = 8;

    public const int MaximumSteppingStonesToJump = 5;

    [SceneData] internal TrailBackGroundTileHolder tileHolder = null!;
    [SceneData] internal TrailPlayer player = null!;
    [SceneData] internal StageView stage = null!;

    /// <summary>The haze in the distance, in the colour of the air.</summary>
    [SceneData] internal Image? mist;

    public int CurrentLocation => player.CurrentLocation;

    /// <param name="animal">The asset of the player's character.</param>
    public async Task Render(TrailViewModel trail, string animal)
    {
        await tileHolder.Render(trail);
        if (!this.Exists())
            return;

        stage.Paint(tileHolder.Light);
        if (mist.Exists())
            mist.Color = tileHolder.Light.Haze.Lighter();
        await player.Init(animal, trail.CurrentLocation);
    }

    /// <summary>Moves the player to a stop. Ends when they stand on it.</summary>
    /// <param name="bet">The number of stones in a hop.</param>
    /// <param name="isMega">The wheel has stopped on its largest slice.</param>
    /// <param name="speed">1 for the normal speed.</param>
    public Task MoveTo(TrailPrize stop, int bet, bool isMega, float speed)
    {
        int stones = stop.Location - CurrentLocation;
        return stones >= (isMega ? MinimumStonesToMoveForMega : MaximumStonesToTravelWithRegularJump + 1)
            ? player.FlyToLocation(stop, isMega, speed)
            : player.JumpUpToPrize(stop, isMega ? MaximumSteppingStonesToJump : Math.Min(bet, MaximumSteppingStonesToJump), speed);
    }
}
