using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class WheelShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Wheel).Assembly);

    /// <summary>Each spin starts where the last one ended. Some spins are sped up by a tap.</summary>
    [Theory]
    [InlineData(12, 3f)]
    [InlineData(6, 1f)]
    [InlineData(9, 0.4f)]
    public void LandOnTheGivenSlice(int slices, float seconds)
    {
        Wheel wheel = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new WheelLayout(slices));
        for (int i = 0; i < 2 * slices; i++)
        {
            int told = i * 5 % slices;
            Task spin = wheel.SpinTo(told, seconds);
            game.Run(seconds / 2f);
            if (i % 3 == 0)
                game.Click(wheel);
            game.RunUntil(() => spin.IsCompleted);

            WheelSlice highest = wheel.Slices.MaxBy(slice => slice.picture.Transform.Position.Y)!;
            Assert.Same(wheel.Slices[told], highest);
            Assert.Equal(wheel.Transform.Position.X, highest.picture.Transform.Position.X, 1f);
        }
    }

    [Fact]
    public void FinishOneSpinBeforeItBeginsAnother()
    {
        Wheel wheel = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new WheelLayout(8));
        Task first = wheel.SpinTo(3, 3f);
        game.Run(0.5f);
        Task second = wheel.SpinTo(5, 1f);
        game.RunUntil(() => first.IsCompleted);
        Assert.False(second.IsCompleted);

        game.RunUntil(() => second.IsCompleted);
        Assert.Same(wheel.Slices[5], wheel.Slices.MaxBy(slice => slice.picture.Transform.Position.Y));
        Assert.All(wheel.Slices, slice => Assert.Equal(slice == wheel.Slices[5] ? 1.25f : 1f, slice.Transform.LocalScale.X, 0.01f));
    }

    /// <summary>The wheel turns until the server's answer arrives, then stops on that slice. Without an answer it slows down by itself.</summary>
    [Theory]
    [InlineData(0.05f, 1f)]
    [InlineData(0.5f, 2f)]
    [InlineData(4f, 1f)]
    public void TurnUntilTheAnswerArrives(float secondsToAnswer, float speed)
    {
        Wheel wheel = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new WheelLayout(8));
        for (int told = 7; told >= 0; told -= 3)
        {
            wheel.SetOff(speed);
            game.Run(secondsToAnswer);
            float before = wheel.disc.Transform.LocalAngles.Z;
            game.RunFrame();
            Assert.NotEqual(before, wheel.disc.Transform.LocalAngles.Z);

            Task spin = wheel.SpinTo(told, 1f);
            game.RunUntil(() => spin.IsCompleted, 6f);
            Assert.Same(wheel.Slices[told], wheel.Slices.MaxBy(slice => slice.picture.Transform.Position.Y));
            wheel.Rest();
            game.Run(1f);
        }

        wheel.SetOff(speed);
        game.Run(secondsToAnswer);
        wheel.Rest();
        game.Run(1f);
        float end = wheel.disc.Transform.LocalAngles.Z;
        game.Run(0.5f);
        Assert.Equal(end, wheel.disc.Transform.LocalAngles.Z);
    }

    public void Dispose() => game.Dispose();
}
