using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tests.App;

namespace Kestrane.Tests.Social;

/// <summary>Shows a list of a thousand friends on the real page, without a window.</summary>
[Collection(nameof(Alone))]
public sealed class LongListShould : IDisposable
{
    private const int FRIENDS = 1000, FRAMES = 300;
    private const float ROW = VillageTabs.ROW_HEIGHT + VillageTabs.GAP;

    private readonly HeadlessGame game = new(typeof(PopUp).Assembly);
    private readonly FriendSuggestionsPopup popup;

    public LongListShould()
    {
        popup = game.Open<FriendSuggestionsPopup>("friendsListPopup");
        popup.Show();
        List<Dictionary<string, object?>> friends = SocialSamples.Players(FRIENDS, game.Host.Clock.Provider.GetUtcNow().UtcDateTime);
        popup.RenderRoutine(Task.FromResult<List<Dictionary<string, object?>>>([]), Task.FromResult(friends)).Forget("Filling the list");
        game.Run(2f);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void AllocateNothingWhileItStandsStill()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < FRAMES; i++)
            game.RunFrame();
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / FRAMES);
    }

    [Fact]
    public void MakeOnlyTheRowsThatAreVisible()
    {
        Rect content = popup.friendsItemContainer.infiniteScroll.ScrollView.Content;
        for (int i = 0; i < FRAMES; i++)
        {
            content.AnchoredPosition += new Vector2(0f, ROW * 2f);
            game.RunFrame();
        }

        FriendTabItem[] rows = [.. popup.friendsItemContainer.SceneObject.GetAllBelow<FriendTabItem>()];
        Assert.InRange(rows.Length, 9, 20);
        Assert.Contains($"friend{FRAMES * 2 + 3}", rows.Select(row => row.Id));
    }
}
