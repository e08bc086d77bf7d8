using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class WheelShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Wheel).Assembly);

    /// <summary>Each spin begins where the last one has ended; some are hurried on their way.</summary>
    [Theory]
    [InlineData(12, 3f)]
    [InlineData(6, 1f)]
    [InlineData(9, 0.4f)]
    public void LandOnTheSliceItIsTold(int slices, float seconds)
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

    public void Dispose() => game.Dispose();
}
