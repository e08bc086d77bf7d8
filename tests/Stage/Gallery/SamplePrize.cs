using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The first of the prizes: its picture, by its key, and how much of it.</summary>
internal sealed class SamplePrize : Component, IPrizePanel
{
    private Image? picture;
    private Label? amount;

    public static IPrizePanel Add(Component parent)
    {
        SamplePrize prize = parent.Add<SamplePrize>().Fill();
        prize.picture = prize.Image("coin").Sized(88f, 88f).At(Spot.Middle, y: 12f);
        prize.amount = prize.Text("", Look.Caption).At(Spot.Middle, y: -32f);
        return prize;
    }

    public Task Render(Dictionary<string, object?>? prizes)
    {
        (string name, object? value) = prizes!.First();
        picture!.Picture = Host.Assets.GetPicture(name);
        amount!.Text = $"{value}";
        return Task.CompletedTask;
    }

    public void ReleaseImages() => picture!.Picture = null;
}
