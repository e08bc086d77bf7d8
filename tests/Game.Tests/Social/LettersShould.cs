using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Social;

public sealed class LettersShould
{
    /// <summary>A feature may send letters of a type that has no row of its own, and they must still have a button.</summary>
    [Theory]
    [InlineData(InboxData.PARTNERS_INBOX_TYPE)]
    [InlineData("present")]
    public void HaveAButtonWhateverTheirType(string type)
    {
        using var game = new HeadlessGame(typeof(PopUp).Assembly);
        var popup = game.Open<InboxPopup>("InboxPopup");
        popup.Show();
        popup.items.Render([SocialSamples.Letter("owl", "Olive", type, "has something for you", minutes: 1)]);
        game.Run(0.5f);

        InboxEntry letter = popup.SceneObject.GetAllBelow<InboxEntry>().Single(entry => entry.SceneObject.IsActiveInScene);
        Assert.EndsWith("has something for you", letter.subText!.Text);
        Assert.True(letter.buttons[0].SceneObject.IsActiveInScene);
    }
}
