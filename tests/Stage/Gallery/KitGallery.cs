using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>All parts of the kit on one page.</summary>
[Asset("kit", Label = "Gallery")]
internal sealed class KitGallery : CanvasLayout<Animator>
{
    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill().Background("sky");

        Rect panel = screen.Panel(width: 1000f);
        panel.Ribbon("The kit");
        panel.RoundButton(Look.Cross).At(Spot.TopRight, -20f, -28f);
        panel.Hero("gift", 220f);
        panel.Text("Everything on the screen is made of these pieces, so that it looks as if one hand had drawn it.", Look.Body)
            .Sized(820f);

        Rect buttons = panel.Grid(columns: 3, gap: 20f);
        buttons.SmallButton("Collect", Look.Orange);
        buttons.SmallButton("Buy", Look.Green);
        buttons.SmallButton("Info", Look.Blue);
        buttons.SmallButton("Not now", Look.Grey);
        buttons.SmallButton("Delete", Look.Red);
        buttons.SmallButton("Off", Look.Orange).IsInteractable = false;

        Rect round = panel.Row(gap: 16f);
        foreach (ButtonStyle style in new[] { Look.Back, Look.Menu, Look.Info, Look.Plus, Look.Next })
            round.RoundButton(style);

        Rect cards = panel.Row(gap: 16f);
        foreach ((string picture, string name) in new[] { ("card", "coin"), ("cardBlue", "gem"), ("cardGreen", "step"), ("cardGold", "star") })
        {
            Rect card = cards.Card(200f, 220f, picture);
            card.Image(name).Sized(110f, 110f);
            card.Text("1.5K", Look.Number);
        }

        panel.MainButton("Build!", Look.Orange).Breathes();
    }
}
