using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A player of a contest, and the prize for their current rank.</summary>
public sealed class TournamentLeaderboardItem : LeaderboardItemBase
{
    /// <summary>The most places that a climb shows. A longer climb skips the first ones, to stay short.</summary>
    private const int MOST_STEPS = 8;
    private const float STEP_SECONDS = 0.09f, SECONDS_TO_LOOK = 0.45f;

    [SceneData] internal Label playerName = null!, score = null!, rank = null!;
    [SceneData] internal PrizePanel prizes = null!;

    private int place, showing;

    public override async Task Render(
        Dictionary<string, object?>? data, int index, bool isCurrentUser, int numberOfVisibleItems,
        IReadOnlyList<Dictionary<string, object?>>? images)
    {
        int current = ++showing;
        await base.Render(data, index, isCurrentUser, numberOfVisibleItems, images);
        item.SceneObject.SetActive(data != null);
        if (data == null)
            return;

        place = GetNumber(data, "rank");
        ShowPlace(place);
        playerName.Text = isCurrentUser ? "You" : Label.Escape(nameValue);
        score.Text = Conversion.FormatNumber(GetNumber(data, "score"), NumberFormat.Billion, 4);
        (isCurrentUser ? onCurrentUser : onOtherUser).Raise();
        LoadAvatar(data);

        // When the row has been reused for another player meanwhile, it shows theirs.
        if (current == showing)
            await prizes.Render(TournamentBoard.ReadPrizes(data));
    }

    /// <summary>Lets the row climb past each player who was overtaken, with a rising note.</summary>
    internal async Task ClimbFrom(int rankBefore)
    {
        int current = showing, steps = Math.Min(rankBefore - place, MOST_STEPS);
        if (steps <= 0)
            return;

        ShowPlace(place + steps);
        await Clock.GameDelay(SECONDS_TO_LOOK, UntilDestroyed);
        for (int note = 0; note < steps && current == showing; note++)
        {
            ShowPlace(place + steps - note - 1);
            this.SmallJoy(SoundSource.FirstNoteOf(steps) + note);
            await Clock.GameDelay(STEP_SECONDS, UntilDestroyed);
        }
    }

    private void ShowPlace(int number)
    {
        rank.Text = number.ToString(CultureInfo.InvariantCulture);
        HandlePlacementEvents(number);
    }
}
