using Jorn.Metronome;

namespace Brumedo.Loyalty.Metronome;

/// <summary>Passes reports on to all members. They are there before the first report comes.</summary>
internal sealed class LoyaltyCompositeMetronome : IMetronome
{
    private readonly List<IMetronome> metronomes = [];

    public void AddMetronome(IMetronome metronome) => metronomes.Add(metronome);
    public void Publish(IMetronomeEvent e) => metronomes.ForEach(metronome => metronome.Publish(e));
}
